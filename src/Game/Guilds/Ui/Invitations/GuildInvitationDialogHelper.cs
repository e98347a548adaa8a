/*
 * Opens the dialogs around guild invitations and applications and hands back the player's answer
 * as a task. The public methods pick a text key, a picture and placeholders, and four private
 * helpers build the dialog: ConfirmAsync and RefuseAsync for questions, ShowAsync and
 * ShowWithTimeAsync for notices. Everything goes through the UI stacking service. Nothing is sent
 * to the server from here; acting on the answer is up to the caller.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Invitations;

sealed class GuildInvitationDialogHelper : GameService, IGuildInvitationDialogHelper
{
    /// <summary>
    /// Put before each short name, so "invite" stands for the texts under "guildInvitation.invite".
    /// </summary>
    const string Texts = "guildInvitation.";

    IUiStackingService Views => Get<IUiStackingService>();

    /// <summary>
    /// Asks only when the level is too low; meeting the requirement exactly is enough. With a
    /// requirement of 12, level 12 gives true at once without a dialog, and level 8 brings up the
    /// warning.
    /// </summary>
    public Task<bool> ConfirmIfInviteBelowGuildLevelRequirementAsync(
        int guildLevelRequirement, int inviteePlayerLevel, string inviteePlayerName) =>
        inviteePlayerLevel >= guildLevelRequirement
            ? Task.FromResult(true)
            : Views.AskAsync(
                new InviteeLevelWarningDialog(guildLevelRequirement, inviteePlayerLevel, inviteePlayerName)
                {
                    IsHarmless = true,
                });

    /// <summary>
    /// The second placeholder is the note from Room. It is an empty text while the guild has space,
    /// so the number of placeholders stays the same either way.
    /// </summary>
    public Task<bool> ConfirmInviteAsync(string inviteePlayerName) =>
        ConfirmAsync("invite", "mail", Player(inviteePlayerName), Room());

    public Task<bool> ConfirmRevokeInviteAsync(string playerName) => RefuseAsync("revoke", "bin", Player(playerName));

    /// <summary>
    /// Accepting brings somebody into the player's own guild just as inviting does, so the note
    /// about a full guild is passed here as well.
    /// </summary>
    public Task<bool> ConfirmGuildAcceptApplicationAsync(string applicantPlayerName) =>
        ConfirmAsync("acceptApplication", "guild", Player(applicantPlayerName), Room());

    public Task<bool> ConfirmDeclineApplicationAsync(string playerName) =>
        RefuseAsync("declineApplication", "note", Player(playerName));

    /// <summary>
    /// The guild in question isn't the player's own, and Room only knows about that one, so just
    /// the name is passed.
    /// </summary>
    public Task<bool> ConfirmAcceptInvitationAsync(string guildName) =>
        ConfirmAsync("accept", "guild", Guild(guildName));

    public Task<bool> ConfirmDeclineInvitationAsync(string guildName) =>
        RefuseAsync("decline", "mail", Guild(guildName));

    /// <summary>
    /// The text takes no placeholders, as neither a player nor a guild is named.
    /// </summary>
    public Task<bool> ConfirmNotifyFullGuildAfterInvitationAsync() => ConfirmAsync("full", "friends");

    public Task<bool> ConfirmSendingApplicationAsync(string guildName) =>
        ConfirmAsync("apply", "note", Guild(guildName));

    /// <summary>
    /// The dialog's bool is dropped by returning a plain Task; the caller can only wait for the
    /// dialog to end.
    /// </summary>
    public Task ShowInvitationSentDialogAsync(string inviteePlayerName, int secondsUntilExpiration) =>
        Views.AskAsync(new GuildInvitationSentDialog(
            $"{Texts}sent", "mail", Player(inviteePlayerName), secondsUntilExpiration));

    /// <summary>
    /// The number is shown as a duration under "guildInvitation.recentlyInvited.time"; here it is
    /// the time between two invitations, not until one expires.
    /// </summary>
    public Task ShowRecentlyReceivedInviteDialogAsync(string playerName, int secondsBetweenInvitations) =>
        ShowWithTimeAsync("recentlyInvited", "hourglass", Player(playerName), secondsBetweenInvitations);

    public Task ShowApplicationAcceptedDialogAsync(string playerName, int secondsUntilExpiration) =>
        ShowWithTimeAsync("applicationAccepted", "party", Player(playerName), secondsUntilExpiration);

    public Task ShowApplicationSentDialogAsync(string guildName, int secondsUntilExpiration) =>
        ShowWithTimeAsync("applicationSent", "note", Guild(guildName), secondsUntilExpiration);

    public Task ShowPendingApplicationAvailableDialogAsync(string guildName, int secondsBetweenApplications) =>
        ShowWithTimeAsync("pendingApplication", "hourglass", Guild(guildName), secondsBetweenApplications);

    public Task ShowInviteeHasPendingApplicationDialogAsync(string playerName) =>
        ShowAsync("hasApplied", "inbox", Player(playerName));

    public Task ShowGuildInvitationLimitReachedDialogAsync() => ShowAsync("limit", "inbox");

    public Task ShowInvitationExpiredDialogAsync() => ShowAsync("expired", "hourglass");

    public Task ShowPendingInvitationAvailableDialogAsync() => ShowAsync("pendingInvitation", "inbox");

    /// <summary>
    /// Player names go through PlayerNames, while guild names are used as they are.
    /// </summary>
    static LocalizerParams Player(string name) => PlayerNames.ToText(name);

    /// <summary>
    /// Marked as unlocalized, so that a guild's name isn't taken for a text key.
    /// </summary>
    static LocalizerParams Guild(string name) => CreateUnlocalizedPlainText(name);

    /// <summary>Whoever is asked into a full guild can't come yet.</summary>
    LocalizerParams Room() =>
        Get<OwnGuild>().IsFull ? CreateText($"{Texts}noRoom") : CreateUnlocalizedPlainText("");

    /// <summary>
    /// For questions where yes is the friendly answer. A new question that turns somebody away
    /// belongs in RefuseAsync instead.
    /// </summary>
    Task<bool> ConfirmAsync(string name, string picture, params LocalizerParams[] placeholders) =>
        Views.AskAsync(new GuildConfirmationDialog(Texts + name, picture, placeholders) { IsHarmless = true });

    /// <summary>It turns somebody away, so Enter doesn't mean yes.</summary>
    Task<bool> RefuseAsync(string name, string picture, LocalizerParams who) =>
        Views.AskAsync(new GuildConfirmationDialog(Texts + name, picture, who) { IsDestructive = true });

    /// <summary>
    /// Has a single button and so no answer worth returning. Without placeholders the array is
    /// empty, not null.
    /// </summary>
    Task ShowAsync(string name, string picture, params LocalizerParams[] placeholders) =>
        Views.AskAsync(new SingleButtonDialog(Texts + name, placeholders) { Picture = picture });

    /// <summary>
    /// The dialog looks up title, text and time under the key, so a name used here needs all three.
    /// 86,400 seconds, for example, are shown as a duration of one day.
    /// </summary>
    Task ShowWithTimeAsync(string name, string picture, LocalizerParams who, int seconds) =>
        Views.AskAsync(new GuildApplicationSentDialog(Texts + name, picture, who, seconds));
}
