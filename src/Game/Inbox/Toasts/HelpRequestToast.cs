/*
 * Tells the player that a guild mate asks for help, reusing the chat display with a localized line
 * in place of a typed message.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

/// <summary>A guild mate's call for help looks like a message from them, and leads to the members.</summary>
sealed class HelpRequestInGameNotificationHandler(Toolbox tools, GuildMemberParam asker)
    : AInGameNotificationHandler<ChatInGameNotificationDisplay>(tools, InGameNotificationData.HelpRequest)
{
    /// <summary>
    /// A request that is no longer among the new ones by the time its turn comes is dropped
    /// unshown.
    /// </summary>
    public override bool CanShowNotification() =>
        Get<IGuildHelpService>().NewRequests.Current.Any(request => request.PlayerId == asker.PlayerId);

    public override void OnNotificationClicked() =>
        Guard.InBackground(() => Get<IGuildService>().OpenGuildDialogAsync(GuildDialogTabType.Info));

    /// <summary>
    /// The chat display expects a chat sender, so the member's id, name and visual are copied into
    /// one.
    /// </summary>
    protected override void SetUpNotificationDisplay(ChatInGameNotificationDisplay display) =>
        display.SetPlayerChatNotificationDisplay(
            new() { PlayerId = asker.PlayerId, PlayerName = asker.Name, Visual = asker.Visual },
            CreateText("guildMembers.wantsHelp"));
}
