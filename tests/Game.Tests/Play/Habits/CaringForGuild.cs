/*
 * Goes through up to four guild duties in one turn: donating, editing the notice, promoting a
 * member and inviting a player. TryAct refreshes the guild's data and checks the player's rights,
 * and each duty then has its own method that works through the dialogs and compares the game's
 * state or screen afterwards. The duties don't depend on each other, so one that fails doesn't
 * stop the next.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Bank;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Forms;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Leaderboards;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Gives to the guild, and in its own one writes the notice, promotes members and invites others.</summary>
sealed class CaringForGuild() : Occasional(first: 8, visitsBetween: 6)
{
    /// <summary>
    /// Ids of players already picked for an invitation, kept for as long as this habit lives.
    /// </summary>
    readonly HashSet<long> invited = [];

    protected override bool TryAct(Islander player)
    {
        var guild = player.Get<IGuildService>();
        var members = player.Get<IGuildMemberManagement>();
        var self = player.Get<IPlayerService>().PlayerId.Current;
        if (!guild.IsPlayerInGuild) return false;
        // Comes before the checks of role, probation and rights below, which read the members.
        player.Do(guild.GetGuildInfoAsync);
        if (!members.IsMemberInProbation(self)) player.TryByHand("donate", () => TryDonate(player));
        if (members.CanPlayerPerformAction(GuildAction.UpdateGuild))
            player.TryByHand("edit guild", () => TryEdit(player));
        // The first plain member whom the player may promote and who is past probation. If there
        // is none, the step is left out.
        if (members.GetCurrentGuildMembers().FirstOrDefault(member => member.Role == GuildRoleType.Member
                && members.CanPlayerPromoteOrDemoteMember(member.PlayerId)
                && !members.IsMemberInProbation(member.PlayerId))
            is { } mate) player.TryByHand("promote", () => TryPromote(player, mate.PlayerId));
        if (members.CanPlayerPerformAction(GuildAction.InvitePlayer))
            player.TryByHand("invite", () => TryInvite(player));
        // True for anyone in a guild, even if no duty was allowed or all failed.
        return true;
    }

    static bool TryDonate(Islander player)
    {
        var funds = player.Design.Constants.GuildFunds!.Value;
        // Noted before paying, since only a rise in the funds shows that the donation arrived.
        var before = player.Get<IGuildInventoryService>().GetAmount(funds);
        player.Open(new GuildBankDialog());
        player.Press(player.See<GuildBankDialog>()?.Find<CostButton>());
        // The bank's button leads to a confirmation with a cost button of its own, and both must
        // be pressed.
        player.Press(player.See<SingleCostRewardConfirmationDialog>()?.Find<CostButton>());
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Get<IGuildInventoryService>().GetAmount(funds) > before;
    }

    static bool TryEdit(Islander player)
    {
        // The number of the visit makes the text differ from an earlier visit's, so an old notice
        // can't pass for a new one in the check at the end.
        var text = $"Early birds, visit {player.Visits}";
        player.Open(new GuildDialog());
        player.Press(player.See<GuildDialog>()?.FindControl("guildDialog.edit"));
        player.Press(player.See<GuildForm>()?.DescriptionInput);
        // Selects the old text, so that typing replaces it instead of adding to it.
        player.Hand.Press(Key.A, held: Key.LeftControl);
        player.Hand.Type(text);
        player.Press(player.See<GuildEditDialog>()?.FindControl("guildForm.saveChanges"));
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Get<IGuildService>().CurrentGuild?.Description == text;
    }

    static bool TryPromote(Islander player, long mate)
    {
        player.Open(new GuildDialog());
        player.Press(player.SeeRow<GuildMemberCellView>(row => row.Item.PlayerId == mate));
        player.Press(player.See<PlayerProfileDialog>()?.FindControl("profile.changeRank"));
        var roles = player.See<AssignRoleToMemberDialog>();
        // Choosing the role and assigning it are two presses in the same dialog; the check below
        // wants the member to be a deputy.
        player.Press(roles?.FindControl("guild.role.deputy"));
        player.Press(roles?.FindControl("guildMembers.assign"));
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Get<IGuildMemberManagement>().TryGetMemberInfoById(mate, out var now)
            && now.Role == GuildRoleType.Deputy;
    }

    /// <summary>Somebody from the leaderboard who is far enough for guilds.</summary>
    bool TryInvite(Islander player)
    {
        // Without a required level this is 0, and nobody is too low for an invitation.
        var firstLevel = player.Design.FeatureUnlocks[FeatureUnlockType.Guild].Requirements?.MinPlayerLevel ?? 0;
        player.Open(new LeaderboardDialog());
        // The order of the conditions matters: Add comes last, so only a player who passes the
        // others is remembered. It returns false for an id already in the set, which skips that
        // row. An id stays there even if the invitation then fails, so the next try goes to
        // somebody else.
        player.Press(player.SeeRow<LeaderboardEntryCellView>(row =>
            row.Data is { IsOwnEntry: false } data && data.Level >= firstLevel
            && !player.Get<IGuildMemberManagement>().TryGetMemberInfoById(data.Id, out _) && invited.Add(data.Id)));
        player.Press(player.See<PlayerProfileDialog>()?.FindControl("guildInvitation.invite.yes"));
        player.Press(player.See<ConfirmDialog>()?.All<Button>().LastOrDefault());
        // The dialog that confirms the sending is the only proof used here.
        var isSent = player.See<GuildInvitationSentDialog>() is not null;
        player.LookUp();
        return isSent;
    }
}
