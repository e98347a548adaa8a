namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>Values for named placeholders, such as {player}, that every text may use. Disposing empties it.</summary>
public interface IGlobalReplacements : IDisposable
{
    /// <exception cref="InvalidOperationException">The name has a value already.</exception>
    void Add(string placeholderName, string replacementValue);

    bool Remove(string placeholderName);

    bool HasKey(string placeholderName);

    /// <summary>Fills the placeholders in the order in which they were added.</summary>
    string Apply(string text);
}

/// <param name="wrapPlaceHolderName">Tells how a name is written in the texts.</param>
public sealed class GlobalReplacements(Func<string, string> wrapPlaceHolderName) : IGlobalReplacements
{
    readonly OrderedDictionary<string, string> values = [];

    public void Add(string placeholderName, string replacementValue)
    {
        if (!values.TryAdd(placeholderName, replacementValue))
            throw new InvalidOperationException(
                $"Already have a global replacement for key '{placeholderName}'. Can't add the same key twice.");
    }

    public bool Remove(string placeholderName) => values.Remove(placeholderName);

    public bool HasKey(string placeholderName) => values.ContainsKey(placeholderName);

    public string Apply(string text)
    {
        foreach (var (name, value) in values) text = text.Replace(wrapPlaceHolderName(name), value);
        return text;
    }

    public void Dispose() => values.Clear();
}
