namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>Values for named placeholders, such as {player}, that every text may use.</summary>
public interface IGlobalReplacements
{
    /// <exception cref="InvalidOperationException">The name has a value already.</exception>
    void Add(string placeholderName, string replacementValue);

    bool Remove(string placeholderName);

    bool HasKey(string placeholderName) => Find(placeholderName) is not null;

    string? Find(string placeholderName);
}

public sealed class GlobalReplacements : IGlobalReplacements
{
    readonly Dictionary<string, string> values = [];

    public void Add(string placeholderName, string replacementValue)
    {
        if (!values.TryAdd(placeholderName, replacementValue))
            throw new InvalidOperationException(
                $"Already have a global replacement for key '{placeholderName}'. Can't add the same key twice.");
    }

    public bool Remove(string placeholderName) => values.Remove(placeholderName);

    public string? Find(string placeholderName) => values.GetValueOrDefault(placeholderName);
}
