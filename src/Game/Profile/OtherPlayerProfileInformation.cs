/*
 * Shows another player's profile and decides which actions on that player are offered. The
 * constructor lays out the parts once; Setup fills them for one player and has to come before any
 * press, as the handlers work with the id it stores. It works out the buttons' states from the
 * profile, the guild's permissions, the inbox and the level that a feature needs. Later on, this
 * class renews only the mute icon. Refusals and results are told in a text that floats at the
 * button.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Countries;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Chat;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>Another player's picture, name and country, and all that the player can do with them.</summary>
sealed class OtherPlayerProfileInformation : Row
{
    readonly CustomizableProfilePicture picture = new(270);
    readonly Localizer name = new() { Style = ProfileStyles.Name, MaxLines = 1 };
    readonly CountryFlagLoader flag = new(72) { ShouldDisableWhenUnavailable = true };
    readonly OpenPlayerToPlayerChatButton chat = new();
    readonly InvitePlayerToGuildButton invite = new();
    readonly KickPlayerButton kick = new();
    readonly Button changeRank = new() { Icon = "rosette", Label = new Localizer("profile.changeRank") };
    readonly Button mute = new() { Name = "mute", Colors = Palette.Cream, Width = 78, Padding = new(0, 0, 0, 6) };
    readonly Row guildActions;
    /// <summary>
    /// 0 until Setup. The handlers read it when they run, so the same buttons serve whichever
    /// player was set up last.
    /// </summary>
    long playerId;

    public OtherPlayerProfileInformation()
    {
        Spacing = 36;
        changeRank.ActionAsync = ChangeRankAsync;
        mute.ActionAsync = MuteAsync;
        // Asks the inbox anew, so an invitation sent since Setup is told apart from a player who
        // declines them. The ! relies on Setup having given the name.
        invite.Refused = () => Say(invite, Inbox.IsInvited(playerId)
            ? LocalizerParams.CreateText("guildInvitation.recentlyInvited.text", name.Shows!)
            : LocalizerParams.CreateText("refusals.DeclineInvitation"));
        var visit = new Button
        {
            Icon = "sailboat", Label = new Localizer("profile.visit"), Colors = Palette.Orange,
            ActionAsync = VisitAsync,
        };
        var texts = new Column
        {
            Grow = 1, Spacing = 18, AlignY = Align.Center,
            Children =
            [
                new Row { Spacing = 21, Children = [name, flag] },
                new Row { Spacing = 15, Children = [visit, chat, mute] },
                guildActions = new() { Spacing = 15, Children = [invite, changeRank, kick] },
            ],
        };
        Children = [picture, texts];
    }

    IGuildService Guilds => Get<IGuildService>();

    IGuildMemberManagement Members => Get<IGuildMemberManagement>();

    IGuildInboxManagement Inbox => Get<IGuildInboxManagement>();

    public void Setup(long id, PlayerProfileResponse profile)
    {
        playerId = id;
        var look = new CustomizableProfilePictureData(profile.Visual);
        name.Shows = PlayerNames.ToText(profile.PlayerName);
        flag.SetFlag(profile.CountryCode);
        picture.Setup(look);
        chat.Setup(id, profile.PlayerName, look);
        // &= can only switch the button off, never on, so an inactive one stays so however high
        // the level.
        chat.Active &= IsHighEnough(profile, FeatureUnlockType.Chat);
        ShowMuted();

        var isMate = Guilds.CurrentGuild?.GuildId == profile.GuildId;
        kick.Initialize(id);
        // Kicking depends on the member's rank: the button is hidden if no kick action goes with
        // that rank, or if the player lacks the permission for it.
        kick.Active = isMate && Guilds.TryGetGuildKickActionByRole(profile.GuildRole, out var kicking)
            && Members.CanPlayerPerformAction(kicking);
        changeRank.Active = isMate && Members.CanPlayerPromoteOrDemoteMember(id);
        SetupInvite(profile, isMate);
        // Comes last, since the row is shown only if one of its three buttons is.
        guildActions.Active = invite.Active || changeRank.Active || kick.Active;
    }

    /// <summary>Somebody who declines invitations has a dead button, somebody too low for guilds none.</summary>
    void SetupInvite(PlayerProfileResponse profile, bool isMate)
    {
        var mayInvite = Guilds.IsPlayerInGuild && !isMate && Members.CanPlayerPerformAction(GuildAction.InvitePlayer)
            && Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Guild);
        invite.Setup(playerId, profile.PlayerLevel, profile.PlayerName);
        var acceptsInvitations = profile.JoinPolicy == PlayerJoinPolicyType.AllowInvitation;
        var isInvited = Inbox.IsInvited(playerId);
        invite.IsAvailable = acceptsInvitations && !isInvited;
        invite.Label = new Localizer(isInvited ? "profile.invited" : "guildInvitation.invite.yes");
        // Too low a level hides the button only for those who accept invitations. If guilds need
        // level 10, a player of level 5 who accepts has none, while one who declines still has the
        // unavailable one.
        invite.Active = mayInvite && (IsHighEnough(profile, FeatureUnlockType.Guild) || !acceptsInvitations);
    }

    /// <summary>
    /// Without requirements, or without a level among them, the limit is 0.
    /// </summary>
    bool IsHighEnough(PlayerProfileResponse profile, Id<FeatureUnlockType> feature) => profile.PlayerLevel
        >= (Get<IBalancingDataService>().Current.FeatureUnlocks[feature].Requirements?.MinPlayerLevel ?? 0);

    Task ChangeRankAsync()
    {
        // During probation the dialog isn't opened; the button tells the time left instead.
        if (!Members.IsMemberInProbation(playerId))
            return AssignRoleToMemberDialog.ShowPossibleRolesByMemberId(Get<IUiStackingService>(), playerId);
        var left = LocalizerParams.CreateDurationTicking(Members.GetRemainingProbationTimeInSeconds(playerId));
        Say(changeRank, LocalizerParams.CreateText(Guilds.UnlockAfterProbationLocaKey, left));
        return Task.CompletedTask;
    }

    async Task VisitAsync()
    {
        var views = Get<IUiStackingService>();
        var visit = Get<IVisitOtherPlayerService>();
        await visit.VisitOtherPlayerAsync(playerId);
        // The visit may not have come about, so the dialogs close only if the service now names
        // this player as the visited one.
        if (visit.CurrentlyVisitedPlayerId == playerId) views.ForceClose(UiStackingCategory.Dialog);
    }

    async Task MuteAsync()
    {
        var chats = Get<IChatService>();
        var change = chats.ChangePlayerMuteStatusAsync(playerId, !chats.IsPlayerMuted(playerId));
        // If the request fails, or this view is disabled by the time it ends, neither icon nor
        // text is touched.
        if (!await Get<IPlayerRequests>().TryAsync(change) || !IsEnabled) return;
        // The state is read again from the service, not assumed from what was asked for.
        ShowMuted();
        Say(mute, LocalizerParams.CreateText(chats.IsPlayerMuted(playerId) ? "profile.muted" : "profile.unmuted"));
    }

    void ShowMuted() => mute.Icon = Get<IChatService>().IsPlayerMuted(playerId) ? "sound-off" : "sound";

    void Say(UiNode at, LocalizerParams text) => Get<IFloatingTextService>().ShowText(at, text);
}
