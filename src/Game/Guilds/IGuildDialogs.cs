namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>The large dialogs that the guild's flows open. Each task ends when its dialog is closed.</summary>
interface IGuildDialogs
{
    Task ShowGuildDialogAsync(GuildDialogTabType tabType);

    Task ShowProfileAsync(long guildId);
}

/// <summary>Tells why the player can't join.</summary>
interface IGuildErrorDialogHelper
{
    Task ShowGuildFullInfoDialogAsync();

    Task ShowGuildMinLevelNotMetInfoDialogAsync();
}

/// <summary>The questions and notices around invitations and applications.</summary>
interface IGuildInvitationDialogHelper
{
    /// <summary>True without a question if the level is high enough.</summary>
    Task<bool> ConfirmIfInviteBelowGuildLevelRequirementAsync(
        int guildLevelRequirement, int inviteePlayerLevel, string inviteePlayerName);

    Task<bool> ConfirmInviteAsync(string inviteePlayerName);

    Task<bool> ConfirmRevokeInviteAsync(string playerName);

    Task<bool> ConfirmGuildAcceptApplicationAsync(string applicantPlayerName);

    Task<bool> ConfirmDeclineApplicationAsync(string playerName);

    Task<bool> ConfirmAcceptInvitationAsync(string guildName);

    Task<bool> ConfirmDeclineInvitationAsync(string guildName);

    Task<bool> ConfirmNotifyFullGuildAfterInvitationAsync();

    Task<bool> ConfirmSendingApplicationAsync(string guildName);

    Task ShowInvitationSentDialogAsync(string inviteePlayerName, int secondsUntilExpiration);

    Task ShowInviteeHasPendingApplicationDialogAsync(string playerName);

    Task ShowRecentlyReceivedInviteDialogAsync(string playerName, int secondsBetweenInvitations);

    Task ShowGuildInvitationLimitReachedDialogAsync();

    Task ShowApplicationAcceptedDialogAsync(string playerName, int secondsUntilExpiration);

    Task ShowInvitationExpiredDialogAsync();

    Task ShowApplicationSentDialogAsync(string guildName, int secondsUntilExpiration);

    Task ShowPendingApplicationAvailableDialogAsync(string guildName, int secondsBetweenApplications);

    Task ShowPendingInvitationAvailableDialogAsync();
}
