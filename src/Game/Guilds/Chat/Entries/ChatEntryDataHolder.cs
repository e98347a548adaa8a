using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Entries;

/// <summary>Keeps each room's rows while the panel is open. It hands out the lists that it goes on changing.</summary>
sealed class ChatEntryDataHolder(IChatService chat, ChatEntryDataFactory factory)
{
    readonly Dictionary<string, List<AChatEntryData>> entriesByRoom = [];

    public List<AChatEntryData> GetChatEntriesForRoom(string roomId)
    {
        chat.TryGetChatRoom(roomId, out var room);
        return entriesByRoom.TryGetValue(roomId, out var entries) && (room is null || TryCatchUp(room, entries))
            ? entries
            : entriesByRoom[roomId] = factory.CreateChatEntriesForRoom(room);
    }

    public void UpdateRoomWithNewMessage(string roomId, ChatMessageParam newMessage)
    {
        if (!chat.TryGetChatRoom(roomId, out var room)) return;
        // Far more rows than messages: the room has forgotten its oldest ones.
        if (entriesByRoom.TryGetValue(roomId, out var entries) && entries.Count < room.Messages.Count + 1000)
            factory.AddMessageToRoom(room, newMessage, entries);
        else
            entriesByRoom[roomId] = factory.CreateChatEntriesForRoom(room);
    }

    public void RemoveUnreadMarkerFromRoom(string roomId)
    {
        if (entriesByRoom.TryGetValue(roomId, out var entries) && chat.TryGetChatRoom(roomId, out var room))
            ChatEntryDataFactory.RemoveUnreadMarkerFromEntries(entries, room.RoomType);
    }

    /// <summary>
    /// Adds what came after the last row's message. False if the room no longer has that one, or has older ones than
    /// the rows.
    /// </summary>
    bool TryCatchUp(ChatRoomParam room, List<AChatEntryData> entries)
    {
        if (room.Messages.Count == 0) return true;
        var first = entries.OfType<ChatMessageEntryData>().FirstOrDefault()?.ChatMessageParam;
        var oldest = room.Messages.FirstOrDefault(factory.HasEntry);
        if (oldest?.CreationTimeMillis < first?.CreationTimeMillis) return false;
        var last = entries.FindLast(entry => entry is ChatMessageEntryData) as ChatMessageEntryData;
        var newer = room.Messages.SkipWhile(message => !string.Equals(
            message.MessageId, last?.ChatMessageParam.MessageId, StringComparison.OrdinalIgnoreCase)).ToList();
        foreach (var message in newer.Skip(1)) factory.AddMessageToRoom(room, message, entries);
        return newer.Count > 0;
    }
}
