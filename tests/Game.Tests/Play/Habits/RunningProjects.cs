/*
 * Looks after the guild's projects, at most once per visit. Act asks for the project info, then
 * starts a project if none runs; with one running, it compares shares and rehearses planning on
 * some visits. ChooseWhere finds the project to press for both starting and planning. Wants is
 * independent of that: for each unfinished task it asks for what the player has plus at most one
 * share, so 12 in store and 50 left make 32.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Projects;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Starts the guild's projects and gives to them, looks who has given most, and plans the next one, only to think
/// better of it.
/// </summary>
sealed class RunningProjects : IHabit
{
    /// <summary>
    /// Comparing and planning come on visits 8, 16, 24 and so on, and only while a project runs.
    /// </summary>
    const int VisitsBetweenPlans = 8;

    /// <summary>So many of each good it adds at a time.</summary>
    const int Share = 20;

    /// <summary>
    /// The last visit that was dealt with. It is set before any work, so a failed start isn't
    /// repeated within the visit; without a guild it stays as it is, and joining one later in the
    /// visit still counts.
    /// </summary>
    int visit;

    public bool Act(Islander player)
    {
        var guild = player.Get<IGuildService>();
        var projects = player.Get<IGuildProjectManagement>();
        if (visit == player.Visits || !guild.IsPlayerInGuild) return false;
        visit = player.Visits;
        player.Do(guild.RequestGuildProjectInfo);
        if (!projects.TryGetRunningProject(out _)) return TryStart(player, guild);
        if (player.Visits % VisitsBetweenPlans != 0) return false;
        player.TryByHand("project shares", () => TryCompare(player));
        // Planning needs a free place to fill, and the right to cancel, because TryPlan takes its
        // project out again.
        if (!projects.AreMaxAmountOfProjectsRunning()
            && player.Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.CancelProject))
            player.TryByHand("plan project", () => TryPlan(player, guild));
        return true;
    }

    /// <summary>What is collected for the storage counts for the guild's project, too.</summary>
    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        player.Get<IGuildProjectManagement>().TryGetRunningProject(out var project)
            ? from task in project.Activation.Task
              let item = new InventoryItemData(task.InventoryGroupId, task.BalancingId)
              let left = task.TargetAmount - task.CurrentAmount
              where left > 0
              select new ItemTransaction(item, player.Has(item) + Math.Min(left, Share))
            : [];

    static bool TryStart(Islander player, IGuildService guild)
    {
        if (!player.Get<IGuildMemberManagement>().CanPlayerPerformAction(GuildAction.StartProject)) return false;
        if (player.TryByHand("start project", () => TryStartByHand(player))) return true;
        // Goes through the projects in the order of the design, skips those the guild's management
        // doesn't know, and stops at the first that starts.
        return player.Design.GuildProjects.Any(project =>
            player.Get<IGuildProjectManagement>().TryGetProjectById(project.Id.Value, out _)
            && player.Do(() => guild.StartGuildProject(project.Id.Value, difficultyLevel: 1), agrees: true));
    }

    static bool TryStartByHand(Islander player)
    {
        player.Press(player.Hand.Find<GuildProjectsHudButton>());
        player.Press(ChooseWhere(player, layout => layout.Start)?.Start);
        player.Press(player.See<GuildProjectConfirmationDialog>()?.FindControl("projects.start"));
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Get<IGuildProjectManagement>().TryGetRunningProject(out _);
    }

    /// <summary>Leafs to a project that offers that button.</summary>
    static GuildProjectLayout? ChooseWhere(Islander player, Func<GuildProjectLayout, Button> button)
    {
        player.See<GuildProjectItemView>();
        // Copied to a list first, since each press may change the tree that is being searched.
        foreach (var project in player.Hand.Ui.All<GuildProjectItemView>().ToList())
        {
            player.Press(project.Find<PressArea>());
            // The chosen project stays open, so the caller can press the button on the layout it
            // gets. If no project has that button enabled, the result is null and the callers'
            // presses have no target.
            if (player.Hand.Find<GuildProjectLayout>() is { } layout && button(layout).IsEnabled) return layout;
        }
        return null;
    }

    static bool TryCompare(Islander player)
    {
        player.Press(player.Hand.Find<GuildProjectsHudButton>());
        player.Press(player.See<GuildProjectLayout>()?.Overview);
        var isCompared = player.See<GuildProjectParticipationDialog>() is not null;
        player.LookUp();
        return isCompared;
    }

    /// <summary>
    /// True only if the queued project took the last free place and removing it made that place
    /// free again. The first check must therefore come between the two presses.
    /// </summary>
    static bool TryPlan(Islander player, IGuildService guild)
    {
        player.Open(guild.GuildProjectDialogViewAsset());
        var layout = ChooseWhere(player, layout => layout.AddToQueue);
        player.Press(layout?.AddToQueue);
        var projects = player.Get<IGuildProjectManagement>();
        var isPlanned = projects.AreMaxAmountOfProjectsRunning();
        player.Press(layout?.RemoveFromQueue);
        player.Hand.RunFor(1);
        player.LookUp();
        return isPlanned && !projects.AreMaxAmountOfProjectsRunning();
    }
}
