using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Entries;

enum ChatEntryType { Unknown, ChatMessage, DayTag, UnreadMarker, Disclaimer }

/// <summary>A row of a room, as the panel draws it.</summary>
abstract class AChatEntryData(ChatEntryType entryType)
{
    public ChatEntryType EntryType => entryType;

    // Written by the list when it measures the entry; 0 until then.
    public float VerticalCellSize { get; set; }
    public float HorizontalCellSize { get; set; }
}

sealed class ChatMessageEntryData(ChatMessageParam message, bool isOwnMessage, ChatRoomType roomType)
    : AChatEntryData(ChatEntryType.ChatMessage)
{
    public ChatMessageParam ChatMessageParam => message;
    public bool IsOwnMessage => isOwnMessage;
    public ChatRoomType ChatRoomType => roomType;
    public bool UseReducedSpacing { get; set; }
    public bool ShowSpeechBubblePointer { get; set; }

    /// <summary>It changes the bubble's size, which then has to be measured again.</summary>
    public bool ShowProfileInformation
    {
        get;
        set
        {
            if (field != value) VerticalCellSize = 0;
            field = value;
        }
    }
}

/// <param name="timestamp">Any moment of the day.</param>
sealed class DayTagChatEntryData(int timestamp, DateTime day) : AChatEntryData(ChatEntryType.DayTag)
{
    public LocalizerParams LocalizerParams { get; } =
        LocalizerParams.CreateDate(timestamp, DateTimeLocalizationType.DateTimeLastWeekToday);

    public DateTime CreationDateTime => day;
}

sealed class UnreadMarkerEntryData(int count) : AChatEntryData(ChatEntryType.UnreadMarker)
{
    public int Count => count;
    public LocalizerParams LocalizerParams => LocalizerParams.CreateText("chat.unread", count);
}

sealed class ChatDisclaimerEntryData() : AChatEntryData(ChatEntryType.Disclaimer);
