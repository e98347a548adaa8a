namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>Tokens and device ids, in a file that only its owner can read. They belong in no log.</summary>
public sealed class Secrets(string path)
{
    readonly KeyedFile file = new(path, isSecret: true);

    /// <summary>Nothing if it isn't known. Setting it is saved at once; setting nothing forgets it.</summary>
    public string? this[string name]
    {
        get => file.Values[name]?.GetValue<string>();
        set
        {
            if (value == this[name]) return;
            if (value is null) file.Values.Remove(name);
            else file.Values[name] = value;
            file.Write();
        }
    }
}
