using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Lets in who has applied, and plans the guild's next project, only to think better of it.</summary>
sealed class LeadingGuild() : Occasional(first: 8, visitsBetween: 1)
{
    const int VisitsBetweenPlans = 8;

    protected override bool TryAct(Islander player)
    {
        var guild = player.Get<IGuildService>();
        if (!guild.IsPlayerInGuild) return false;
        if (guild.CanPlayerPerformAction(GuildAction.PromoteApplicant)
            && player.Do(guild.GetUpdatedGuildInboxContentAsync).FirstOrDefault(entry =>
                entry.GuildInvitationState == GuildInvitationState.GuildApplication) is { } applicant)
            player.TryByHand("applicant", () => TryAccept(player, applicant.PlayerId));
        if (player.Visits % VisitsBetweenPlans == 0 && guild.TryGetRunningProject(out _)
            && !guild.AreMaxAmountOfProjectsRunning() && guild.CanPlayerPerformAction(GuildAction.CancelProject))
            player.TryByHand("plan project", () => TryPlan(player, guild));
        return true;
    }

    static bool TryAccept(Islander player, long applicant)
    {
        player.Open(new GuildDialog(GuildDialogTabType.Inbox));
        player.Press(player.SeeRow<GuildInboxCellView>(entry => entry.Item.Invitation.PlayerId == applicant)
            ?.FindControl("guildInvitation.acceptApplication.yes"));
        player.Press(player.See<ConfirmDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Do(player.Get<IGuildService>().GetUpdatedGuildInboxContentAsync).All(entry =>
            entry.PlayerId != applicant || entry.GuildInvitationState != GuildInvitationState.GuildApplication);
    }

    static bool TryPlan(Islander player, IGuildService guild)
    {
        player.Open(guild.GuildProjectDialogViewAsset());
        var layout = player.See<GuildProjectLayout>();
        var isPlanned = false;
        foreach (var project in player.Hand.Ui.All<GuildProjectItemView>().ToList())
        {
            player.Press(project.Find<PressArea>());
            if (layout is not { AddToQueue.IsEnabled: true }) continue;
            player.Press(layout.AddToQueue);
            isPlanned = guild.AreMaxAmountOfProjectsRunning();
            player.Press(layout.RemoveFromQueue);
            break;
        }
        player.Hand.RunFor(1);
        player.LookUp();
        return isPlanned && !guild.AreMaxAmountOfProjectsRunning();
    }
}
