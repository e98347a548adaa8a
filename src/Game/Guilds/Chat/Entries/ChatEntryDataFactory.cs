using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Ui.Localization.Library;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Entries;

/// <summary>Turns a room's messages into rows: with days, the mark of what is unread, and runs of one sender.</summary>
sealed class ChatEntryDataFactory(long playerId, ITimeService time)
{
    public List<AChatEntryData> CreateChatEntriesForRoom(ChatRoomParam? room)
    {
        if (room is null) return [];
        List<AChatEntryData> entries = [.. room.Messages.Where(HasEntry).Select(message => EntryOf(room, message))];
        AddUnreadMarker(room, entries);
        entries = AddDayTagEntries(entries);
        AdjustToNeighbours(entries, room.RoomType);
        entries.Insert(1, new ChatDisclaimerEntryData());
        return entries;
    }

    /// <summary>For a message that was just appended to the room.</summary>
    public void AddMessageToRoom(ChatRoomParam room, ChatMessageParam newMessage, List<AChatEntryData> entries)
    {
        if (!HasEntry(newMessage)) return;
        var latestDay = Enumerable.Reverse(entries).Select(DayOf).FirstOrDefault(day => day is not null);
        if (latestDay != DayOf(newMessage.CreationTime)) entries.Add(DayTagOf(newMessage.CreationTime));
        entries.Add(EntryOf(room, newMessage));

        entries.RemoveAll(entry => entry is UnreadMarkerEntryData);
        if (!newMessage.IsFrom(playerId)) AddUnreadMarker(room, entries);
        AdjustToNeighbours(entries, room.RoomType);
    }

    public bool HasEntry(ChatMessageParam message) =>
        message.MessageType == ChatMessageType.User && message.IsVisibleTo(playerId);

    public static void RemoveUnreadMarkerFromEntries(List<AChatEntryData> entries, ChatRoomType chatRoomType)
    {
        entries.RemoveAll(entry => entry is UnreadMarkerEntryData);
        AdjustToNeighbours(entries, chatRoomType);
    }

    ChatMessageEntryData EntryOf(ChatRoomParam room, ChatMessageParam message) =>
        new(message, message.IsFrom(playerId), room.RoomType);

    /// <summary>Before the oldest unread message; of several that are as old, before the last.</summary>
    static void AddUnreadMarker(ChatRoomParam room, List<AChatEntryData> entries)
    {
        var (count, position, oldest) = (0, 0, long.MaxValue);
        for (var i = entries.Count - 1; i >= 0; i--)
        {
            if (entries[i] is not ChatMessageEntryData { ChatMessageParam.CreationTimeMillis: var created }
                || created <= room.LastReadMillis) continue;
            count++;
            if (created < oldest) (position, oldest) = (i, created);
        }
        if (count > 0) entries.Insert(position, new UnreadMarkerEntryData(count));
    }

    /// <summary>A room without messages has today's tag.</summary>
    List<AChatEntryData> AddDayTagEntries(List<AChatEntryData> entries)
    {
        if (entries.Count == 0) return [DayTagOf(time.CurrentUtcTimestampInt)];
        var tagged = new List<AChatEntryData>(entries.Count + 2);
        DateTime? day = null;
        foreach (var entry in entries)
        {
            if (entry is ChatMessageEntryData message && day != (day = DayOf(entry)))
                tagged.Add(DayTagOf(message.ChatMessageParam.CreationTime));
            tagged.Add(entry);
        }
        return tagged;
    }

    /// <summary>The first message of a run shows its sender, the last one the bubble's pointer.</summary>
    static void AdjustToNeighbours(List<AChatEntryData> entries, ChatRoomType roomType)
    {
        for (var i = 0; i < entries.Count; i++)
        {
            if (entries[i] is not ChatMessageEntryData entry) continue;
            entry.ShowProfileInformation = roomType != ChatRoomType.P2P && !entry.IsOwnMessage
                && !DoEntriesHaveSameAuthor(entry, entries.ElementAtOrDefault(i - 1));
            entry.UseReducedSpacing = DoEntriesHaveSameAuthor(entry, entries.ElementAtOrDefault(i + 1));
            entry.ShowSpeechBubblePointer = !entry.UseReducedSpacing;
        }
    }

    /// <summary>Whoever has a new name begins a new run.</summary>
    static bool DoEntriesHaveSameAuthor(ChatMessageEntryData entry, AChatEntryData? other) =>
        other is ChatMessageEntryData { ChatMessageParam.PlayerInfo: { } author }
        && entry.ChatMessageParam.IsFrom(author.PlayerId)
        && entry.ChatMessageParam.PlayerInfo.PlayerName == author.PlayerName;

    DateTime? DayOf(AChatEntryData entry) => entry switch
    {
        DayTagChatEntryData tag => tag.CreationDateTime,
        ChatMessageEntryData message => DayOf(message.ChatMessageParam.CreationTime),
        _ => null,
    };

    DateTime DayOf(int timestamp) => time.OnPlayersClock(DateTimeHelper.FromUnixTimeStamp(timestamp)).Date;

    DayTagChatEntryData DayTagOf(int timestamp) => new(timestamp, DayOf(timestamp));
}
