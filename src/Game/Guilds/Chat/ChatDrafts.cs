namespace Kestrel.Tidewood.Game.Guilds.Chat;

/// <summary>What was typed in each room and not sent. It outlives the panel, which any dialog closes.</summary>
sealed class ChatDrafts
{
    readonly Dictionary<string, string> textByRoom = [];

    /// <summary>A message failed, and stands in that room's draft again.</summary>
    public event Action<string>? Restored;

    public string this[string roomId]
    {
        get => textByRoom.GetValueOrDefault(roomId, "");
        set => textByRoom[roomId] = value;
    }

    /// <summary>A space sets it apart from what is typed next.</summary>
    public void Restore(string roomId, string text)
    {
        this[roomId] = $"{text} {this[roomId]}";
        Restored?.Invoke(roomId);
    }
}
