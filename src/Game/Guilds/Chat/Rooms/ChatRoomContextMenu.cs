using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Chat.Rooms;

/// <summary>Lies over the list of rooms while the menu is open, and closes it at a click beside it.</summary>
sealed class ChatRoomContextMenuHandler : UiNode
{
    readonly ChatRoomContextMenu menu;

    public ChatRoomContextMenuHandler()
    {
        Active = false;
        menu = new(Hide) { AlignX = Align.End, AlignY = Align.Start };
        Children = [new ClickCatcher(Hide), menu];
    }

    public void ShowContextMenu(ChatRoomParam room, UiNode anchor)
    {
        Active = true;
        menu.UpdateStateForRoom(room);
        var list = (UiNode)Parent!;
        var below = list.FromWindow(anchor.WindowBounds.Position + anchor.WindowBounds.Size).Y + 9;
        menu.Margin = new(0, MathF.Min(below, list.Size.Y - menu.Measure(list.Size).Y), 24, 0);
    }

    protected override void OnDisabled() => Hide();

    void Hide() => Active = false;
}

/// <summary>What can be done with a room: silence it, mute the partner, and close it or leave the guild.</summary>
sealed class ChatRoomContextMenu : Panel
{
    readonly Button notifications, mute, close, leave;
    readonly Action hide;
    ChatRoomParam room = new();

    public ChatRoomContextMenu(Action hide)
    {
        this.hide = hide;
        Style = Plates.Card with { Colors = Palette.White };
        Padding = 18;
        Width = 480;
        notifications = new() { ActionAsync = ToggleNotificationsAsync };
        mute = new() { ActionAsync = ToggleMuteAsync };
        close = new() { Icon = "door", Label = new Localizer("chat.close.yes"), Colors = Palette.Red };
        leave = new() { Icon = "door", Label = new Localizer("chat.leaveGuild"), Colors = Palette.Red };
        (close.ActionAsync, leave.ActionAsync) = (CloseRoomAsync, LeaveGuildAsync);
        Add(new Column { Spacing = 12, Children = [notifications, mute, close, leave] });
    }

    IChatService Chat => Get<IChatService>();

    public void UpdateStateForRoom(ChatRoomParam shown)
    {
        room = shown;
        var isSilent = Chat.AreInGameNotificationsMutedForChatRoom(room.ChatRoomId);
        notifications.Icon = isSilent ? "bell-off" : "bell";
        notifications.Label = new Localizer(isSilent ? "chat.notifications.areOff" : "chat.notifications.areOn");
        var isMuted = Chat.IsPlayerMuted(room.PartnerId);
        mute.Icon = isMuted ? "sound-off" : "sound";
        mute.Label = new Localizer(isMuted ? "chat.unmute" : "chat.mute");
        mute.Active = close.Active = room.IsPrivate;
        leave.Active = !room.IsPrivate;
    }

    Task ToggleNotificationsAsync()
    {
        var silences = !Chat.AreInGameNotificationsMutedForChatRoom(room.ChatRoomId);
        return ToggleAsync(Chat.ChangeInGameNotificationMuteStatusForChatRoomAsync(room.ChatRoomId, silences),
            silences ? "chat.notifications.off" : "chat.notifications.on");
    }

    Task ToggleMuteAsync()
    {
        var mutes = !Chat.IsPlayerMuted(room.PartnerId);
        return ToggleAsync(
            Chat.ChangePlayerMuteStatusAsync(room.PartnerId, mutes), mutes ? "chat.muted" : "chat.unmuted");
    }

    async Task ToggleAsync(Task request, string done)
    {
        if (!await Get<IPlayerRequests>().TryAsync(request) || !IsEnabled) return;
        UpdateStateForRoom(room);
        await Get<IFloatingTextService>().ShowTextAsync(this, CreateText(done));
    }

    /// <summary>The question closes the panel, and this menu with it.</summary>
    async Task CloseRoomAsync()
    {
        var (chat, requests, closed) = (Chat, Get<IPlayerRequests>(), room);
        hide();
        if (await Get<IUiStackingService>().AskAsync(new CloseChatRoomConfirmationDialog(closed.PlayerInfo ?? new())))
            await requests.TryAsync(chat.ClosePlayerToPlayerChatRoomAsync(closed.PartnerId));
    }

    async Task LeaveGuildAsync()
    {
        var guild = Get<IGuildService>();
        if (!guild.IsPlayerInGuild) return;
        hide();
        await guild.LeaveGuildAsync();
    }
}
