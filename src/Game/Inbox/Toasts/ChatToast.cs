/*
 * Shows a chat message as a toast, or one summary toast when too many wait. CanShowNotification
 * runs right before the turn and rejects messages that no longer matter or lack a sender, which
 * the setup methods rely on. The setup that runs then decides both the look and where a tap leads.
 * The display is also used for other notices that look like a message from a player.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

sealed class ChatInGameNotificationHandler(Toolbox tools, IChatService chat, ChatUpdateResponse update)
    : AInGameNotificationHandler<ChatInGameNotificationDisplay>(tools, InGameNotificationData.Chat)
{
    /// <summary>
    /// Set by whichever setup ran last, and read on a tap.
    /// </summary>
    bool isGrouped;

    /// <summary>
    /// Lets the service drop waiting toasts of a room once that room is read.
    /// </summary>
    public override string Id => update.ChatRoomId;

    bool IsOfGuild => update.RoomType is ChatRoomType.Guild or ChatRoomType.GuildAdmin;

    /// <summary>The player has left it while the message waited.</summary>
    bool IsOfLostGuild => IsOfGuild && !chat.TryGetChatRoom(Id, out _);

    public override bool CanShowNotification()
    {
        // A missing message is caught here as well as a missing sender, so setup can use both
        // without checks.
        if (update.Message?.PlayerInfo is not null) return !chat.IsChatRoomOpen(Id) && !IsOfLostGuild;
        // Only the id: what players write belongs in no log.
        Log.Error<ChatInGameNotificationHandler>(
            $"Notification triggered for message with no player info! Param: {update.Message?.MessageId}");
        return false;
    }

    /// <summary>
    /// A grouped toast may stand for several rooms, so no single room is named.
    /// </summary>
    public override void OnNotificationClicked() =>
        Guard.InBackground(() => chat.OpenChatPanelAsync(isGrouped ? "" : Id));

    protected override void SetUpNotificationDisplay(ChatInGameNotificationDisplay display)
    {
        isGrouped = false;
        var (sender, text) = (update.Message.PlayerInfo, update.Message.Message);
        // Without a room there is no guild name to show, so the plain form is used.
        if (IsOfGuild && chat.TryGetChatRoom(Id, out var room))
            display.SetGuildChatNotificationDisplay(
                sender, text, room.GuildInfo?.GuildName, update.RoomType == ChatRoomType.GuildAdmin);
        else
            display.SetPlayerChatNotificationDisplay(sender, text);
    }

    protected override void SetUpGroupNotificationDisplay(
        ChatInGameNotificationDisplay display, int groupedNotificationCount)
    {
        isGrouped = true;
        display.SetGroupedChatNotificationDisplay(groupedNotificationCount);
    }
}

sealed class ChatInGameNotificationDisplay : AInGameNotificationDisplay
{
    /// <summary>
    /// Covers the chat icon when active; a grouped toast hides it, and the icon shows instead.
    /// </summary>
    readonly CustomizableProfilePicture picture = new(102) { Active = false };

    public ChatInGameNotificationDisplay()
    {
        Icon.Icon = "chat";
        PicturePlate.Add(picture);
    }

    protected override string Sound => "receive";

    /// <summary>
    /// Wrapped as plain text so that what a player typed is not looked up as a text key.
    /// </summary>
    public void SetPlayerChatNotificationDisplay(ChatPlayerInfoParam sender, string message) =>
        SetPlayerChatNotificationDisplay(sender, CreateUnlocalizedPlainText(message));

    public void SetPlayerChatNotificationDisplay(ChatPlayerInfoParam sender, LocalizerParams message)
    {
        Title.Shows = PlayerNames.ToText(sender.PlayerName);
        Text.Shows = message;
        picture.Setup(sender.Visual);
        picture.Active = true;
    }

    public void SetGuildChatNotificationDisplay(ChatPlayerInfoParam sender, string message, string? guild, bool isAdmin)
    {
        // Must come first: it puts the sender's name into Title.Shows, which is then nested in the
        // guild title. For an admin room the guild name is itself wrapped once more.
        SetPlayerChatNotificationDisplay(sender, message);
        var room = CreateUnlocalizedPlainText(guild);
        Title.Shows = CreateText(
            "toasts.guildChat", Title.Shows!, isAdmin ? CreateText("toasts.guildAdmin", room) : room);
    }

    /// <summary>
    /// The count includes the toast that leads the group; with the chat limit of 2 it is at least
    /// 3.
    /// </summary>
    public void SetGroupedChatNotificationDisplay(int count)
    {
        Title.Shows = CreateText("toasts.groupedChat.title");
        Text.Shows = CreateText("toasts.groupedChat.text", count);
        picture.Active = false;
    }
}
