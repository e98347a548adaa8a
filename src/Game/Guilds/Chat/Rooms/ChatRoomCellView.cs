using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Rooms;

/// <summary>A room with its last message, and how many are unread.</summary>
sealed class ChatRoomCellView : ListCell<ChatRoomParam>
{
    readonly CustomizableProfilePicture picture = new(96);
    readonly Localizer title = new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer lastMessage = new()
    {
        Style = TextStyles.Soft with { Align = TextAlign.Left, Size = 25 }, MaxLines = 1, SmallestScale = 1,
    };
    readonly Localizer time = new() { Style = TextStyles.Small, MaxLines = 1 };
    readonly CountBadge unread = new();

    /// <param name="showMenu">Gets the room, and where the menu goes.</param>
    public ChatRoomCellView(Action<string> select, Action<ChatRoomParam, UiNode> showMenu)
    {
        Height = 132;
        title.Grow = 1;
        var more = new SignButton(SignShape.Down, Palette.Blue, 57) { AlignY = Align.Center };
        more.Action = () => showMenu(Item, more);
        var texts = new Column
        {
            Grow = 1, Gather = Align.Center,
            Children = [new Row { Spacing = 12, Children = [title, time] }, lastMessage],
        };
        var portrait = new UiNode { AlignY = Align.Center, Children = [picture, unread] };
        Add(new PressArea
        {
            Sound = "select",
            Action = () => select(Item.ChatRoomId),
            Children =
            [
                new Panel { Style = Plates.Card, BlocksPointer = false },
                new Row { Spacing = 18, Padding = new(18, 0), Children = [portrait, texts, more] },
            ],
        });
    }

    protected override object IdentityOf(ChatRoomParam room) => room.ChatRoomId;

    protected override void Fill(ChatRoomParam room)
    {
        var player = Get<IPlayerService>().PlayerId.Current;
        room.TryGetLastMessage(player, out var last);
        title.Shows = room.Title;
        lastMessage.Shows = last is null ? null : LineOf(room, last, player);
        time.Shows = last is null ? null : CreateDate(last.CreationTime, DateTimeLocalizationType.DateTimeLastWeek);
        unread.Count = room.GetUnreadMessageCount(player);

        if (room.IsPrivate) picture.Setup(room.PlayerInfo?.Visual);
        else if (Enum.IsDefined(room.RoomType)) picture.Setup(room.GuildInfo?.GuildVisualParam);
        else Log.Error<ChatRoomCellView>($"Profile picture not handled for chat room type {room.RoomType}");
    }

    static LocalizerParams LineOf(ChatRoomParam room, ChatMessageParam message, long player)
    {
        var text = CreateUnlocalizedPlainText(message.Message);
        if (message.IsFrom(player)) return CreateText("chat.lastMessageWithName", CreateText("chat.you"), text);
        if (room.RoomType is ChatRoomType.Guild or ChatRoomType.GuildAdmin)
            return CreateText(
                "chat.lastMessageWithName", PlayerNames.ToText(message.PlayerInfo?.PlayerName ?? ""), text);
        if (!room.IsPrivate)
            Log.Error<ChatRoomCellView>($"Last message display not implemented for chat room type {room.RoomType}");
        return text;
    }
}
