/*
 * Sees to three duties of a guild's leader in one call: it accepts an applicant, sends a member
 * away, and hands over the lead. Occasional runs TryAct from visit 8 on, and an answer of true
 * puts off the next run to a later visit. Each duty has its own conditions and its own attempt by
 * hand, which checks the outcome against the guild's data. Whether the attempts succeed doesn't
 * change the answer, so a failed one waits for a later visit.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Guilds.Ui.Members;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Lets in who has applied to the guild, sends away who gives least, and at last leaves the lead to its deputy.
/// </summary>
sealed class LeadingGuild() : Occasional(first: 8, visitsBetween: 1)
{
    /// <summary>
    /// Farewells fall on visits 30, 60, 90 and so on; the lead can be handed over from visit 110.
    /// </summary>
    const int VisitsBetweenFarewells = 30, LastVisitAsLeader = 110;

    protected override bool TryAct(Islander player)
    {
        var guild = player.Get<IGuildService>();
        var members = player.Get<IGuildMemberManagement>();
        // False leaves the schedule of Occasional as it is, so it asks again on its next turn
        // instead of waiting for another visit.
        if (!guild.IsPlayerInGuild) return false;
        // The right is tested first, so the inbox isn't fetched for a player who couldn't accept
        // anybody. One application is taken per run.
        if (members.CanPlayerPerformAction(GuildAction.PromoteApplicant)
            && player.Do(player.Get<IGuildInboxManagement>().GetUpdatedGuildInboxContentAsync).FirstOrDefault(entry =>
                entry.GuildInvitationState == GuildInvitationState.GuildApplication) is { } applicant)
            player.TryByHand("applicant", () => TryAccept(player, applicant.PlayerId));
        // Comes after the applicant and before the members are read, so that the list can include
        // a newcomer.
        player.Do(guild.GetGuildInfoAsync);
        var self = player.Get<IPlayerService>().PlayerId.Current;
        var mates = members.GetCurrentGuildMembers().Where(member => member.PlayerId != self).ToList();
        // Leaves out mates whose role has no kick action or one that the player may not perform.
        // Of contributions of 500, 20 and 90, the mate with 20 goes; if nobody is left to choose
        // from, MinBy gives null and nothing happens.
        if (player.Visits % VisitsBetweenFarewells == 0 && mates.Where(mate =>
                guild.TryGetGuildKickActionByRole(mate.Role, out var kick) && members.CanPlayerPerformAction(kick))
            .MinBy(mate => mate.GuildFundContribution) is { } idler)
            player.TryByHand("send away", () => TrySendAway(player, idler.PlayerId));
        // The heir is the mate with the highest role value. The player isn't among the mates, so
        // it can't choose itself.
        if (player.Visits >= LastVisitAsLeader && members.TryGetMemberInfoById(self, out var own)
            && own.Role == GuildRoleType.Leader && mates.MaxBy(mate => mate.Role) is { } heir)
            player.TryByHand("hand over", () => TryHandOver(player, heir.PlayerId));
        return true;
    }

    static bool TryAccept(Islander player, long applicant)
    {
        player.Open(new GuildDialog(GuildDialogTabType.Inbox));
        player.Hand.RunFor(3); // What is read counts as seen after a while.
        player.Press(player.SeeRow<GuildInboxCellView>(entry => entry.Item.Invitation.PlayerId == applicant)
            ?.FindControl("guildInvitation.acceptApplication.yes"));
        player.Press(player.See<ConfirmDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        // Reads the inbox anew. Success means that no open application of this player is left;
        // entries in another state don't matter.
        return player.Do(player.Get<IGuildInboxManagement>().GetUpdatedGuildInboxContentAsync).All(entry =>
            entry.PlayerId != applicant || entry.GuildInvitationState != GuildInvitationState.GuildApplication);
    }

    static bool TrySendAway(Islander player, long mate)
    {
        OpenProfile(player, mate);
        player.Press(player.See<KickPlayerButton>());
        player.Press(player.See<KickPlayerConfirmationDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        return !player.Get<IGuildMemberManagement>().TryGetMemberInfoById(mate, out _);
    }

    static bool TryHandOver(Islander player, long mate)
    {
        OpenProfile(player, mate);
        player.Press(player.See<PlayerProfileDialog>()?.FindControl("profile.changeRank"));
        // Kept, because the role and the button that assigns it are pressed in the same dialog.
        var roles = player.See<AssignRoleToMemberDialog>();
        player.Press(roles?.FindControl("guild.role.leader"));
        player.Press(roles?.FindControl("guildMembers.assign"));
        player.Press(player.See<GiveUpLeadershipConfirmationDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Get<IGuildMemberManagement>().TryGetMemberInfoById(mate, out var now)
            && now.Role == GuildRoleType.Leader;
    }

    /// <summary>
    /// Leaves the profile open, since both callers go on from there.
    /// </summary>
    static void OpenProfile(Islander player, long mate)
    {
        player.Open(new GuildDialog());
        player.Press(player.SeeRow<GuildMemberCellView>(row => row.Item.PlayerId == mate));
    }
}
