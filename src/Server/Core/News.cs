namespace Kestrel.Tidewood.Server.Core;

/// <summary>What players will be told, in this order, once it can't be undone any more.</summary>
sealed class News
{
    readonly List<Action> messages = [];
    int kept;

    public void Add(Action message) => messages.Add(message);

    public void Keep() => kept = messages.Count;

    public void Undo() => messages.RemoveRange(kept, messages.Count - kept);

    public void Tell()
    {
        foreach (var message in messages)
            message();
        Clear();
    }

    public void Clear()
    {
        messages.Clear();
        kept = 0;
    }
}
