using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Chat;

/// <summary>The panel's header. A room's picture leads to the partner's profile, or to the guild.</summary>
sealed class CurrentChatRoomDisplay : Row
{
    readonly CustomizableProfilePicture partner = new(90), emblem = new(90);
    readonly PlayerProfileDialogButton profileButton = new();
    readonly PressArea guildButton = new();
    readonly IconView noRoom = new("chat", 78);
    readonly Localizer name = new() { Style = new(38, Palette.Ink), MaxLines = 1 };
    readonly Localizer lastMessage = new() { Style = TextStyles.Small with { Align = TextAlign.Left }, MaxLines = 1 };
    string roomId = "";

    public CurrentChatRoomDisplay()
    {
        Spacing = 18;
        profileButton.Add(partner);
        guildButton.Add(emblem);
        guildButton.ActionAsync = () => Get<IGuildService>().OpenGuildDialogAsync(GuildDialogTabType.Info);
        var texts = new Column { Grow = 1, Gather = Align.Center, Children = [name, lastMessage] };
        Children = [noRoom, profileButton, guildButton, texts];
    }

    public void UpdateCurrentRoomDisplay(string id)
    {
        Get<IChatService>().TryGetChatRoom(roomId = id, out var room);
        noRoom.Active = room is null;
        profileButton.Active = room is { IsPrivate: true };
        guildButton.Active = room is { IsPrivate: false };
        profileButton.SetPlayerId(room?.PartnerId ?? 0);
        if (profileButton.Active) partner.Setup(room!.PlayerInfo?.Visual);
        if (guildButton.Active) emblem.Setup(room!.GuildInfo?.GuildVisualParam);
        name.Shows = room?.Title ?? CreateText("chat.title");
        ShowLastMessage();
    }

    protected override void OnEnabled() => Listen<ChatMessageReceivedEvent>(received =>
    {
        if (received.RoomId == roomId) UpdateCurrentRoomDisplay(roomId);
    });

    void ShowLastMessage()
    {
        var chat = Get<IChatService>();
        lastMessage.Shows = !chat.TryGetChatRoom(roomId, out var room) ? null
            : chat.IsPlayerMuted(room.PartnerId) ? CreateText("chat.muted")
            : !room.TryGetLastMessage(Get<IPlayerService>().PlayerId.Current, out var last) ? null
            : CreateText("chat.lastMessage", CreateDate(last.CreationTime, DateTimeLocalizationType.DateTimeLastWeek));
        lastMessage.Active = lastMessage.Shows is not null;
    }
}
