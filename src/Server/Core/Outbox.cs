namespace Kestrel.Tidewood.Server.Core;

/// <summary>Answers and pushes wait here, in order, until what they report is on the disk.</summary>
sealed class Outbox
{
    readonly List<Action> messages = [];

    public int Count => messages.Count;

    public void Add(Action send) => messages.Add(send);

    public void Truncate(int count) => messages.RemoveRange(count, messages.Count - count);

    public void Flush()
    {
        foreach (var send in messages)
            send();
        messages.Clear();
    }
}
