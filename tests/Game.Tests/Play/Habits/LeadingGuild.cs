using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Lets in who has applied to the guild.</summary>
sealed class LeadingGuild() : Occasional(first: 8, visitsBetween: 1)
{
    protected override bool TryAct(Islander player)
    {
        var guild = player.Get<IGuildService>();
        if (!guild.IsPlayerInGuild) return false;
        if (guild.CanPlayerPerformAction(GuildAction.PromoteApplicant)
            && player.Do(guild.GetUpdatedGuildInboxContentAsync).FirstOrDefault(entry =>
                entry.GuildInvitationState == GuildInvitationState.GuildApplication) is { } applicant)
            player.TryByHand("applicant", () => TryAccept(player, applicant.PlayerId));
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
        return player.Do(player.Get<IGuildService>().GetUpdatedGuildInboxContentAsync).All(entry =>
            entry.PlayerId != applicant || entry.GuildInvitationState != GuildInvitationState.GuildApplication);
    }
}
