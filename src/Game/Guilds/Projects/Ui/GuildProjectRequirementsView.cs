using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>The goods that a project asks for; while it runs, how far each is, and the videos that add to it.</summary>
sealed class GuildProjectRequirementsView : Row
{
    const ItemRequirementDisplay.Options Preview =
        ItemRequirementDisplay.Options.HideAmount | ItemRequirementDisplay.Options.NotSetTextMaterial;

    readonly VideoRewardedItemRequirementsDisplay[] rows = [.. Enumerable.Range(0, GuildProjectType.MostTasks)
        .Select(_ => new VideoRewardedItemRequirementsDisplay(AdvertisementPlacement.GuildProject)
        {
            Width = 228, AlignY = Align.Center,
        })];

    /// <summary>Counts the setups, so that a late answer doesn't write into a later one.</summary>
    int setups;

    /// <summary>The project whose progress the rows show; 0 for a preview.</summary>
    int liveProject;

    public GuildProjectRequirementsView()
    {
        Spacing = 18;
        Gather = Align.Center;
        Children = rows;
    }

    public void Setup(IReadOnlyList<Contribution> requirements)
    {
        Begin(project: 0, requirements.Count);
        foreach (var (row, wanted) in rows.Zip(requirements)) row.Setup(new(wanted.Item, wanted.Amount), 0, Preview);
    }

    /// <param name="requirements">In the order of the tasks.</param>
    public void Setup(
        int projectBalancingId, IReadOnlyList<GuildProjectTaskParam> tasks, IReadOnlyList<Contribution> requirements)
    {
        // The amounts are known at once; which videos were watched, only the server knows.
        if (liveProject != projectBalancingId)
            foreach (var (row, task) in rows.Zip(tasks)) row.Setup(TargetOf(task), task.CurrentAmount);
        Begin(projectBalancingId, tasks.Count);
        InBackground(() => ShowVideosAsync(tasks, requirements));
    }

    static ItemTransaction TargetOf(GuildProjectTaskParam task) =>
        new(new(task.InventoryGroupId, task.BalancingId), task.TargetAmount);

    void Begin(int project, int count)
    {
        setups++;
        liveProject = project;
        foreach (var (index, row) in rows.Index()) row.Active = index < count;
    }

    async Task ShowVideosAsync(IReadOnlyList<GuildProjectTaskParam> tasks, IReadOnlyList<Contribution> requirements)
    {
        var setup = setups;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(
            new GuildProjectContributionInfoRequest { BalancingId = liveProject }, isShared: true);
        if (IsDestroyed || setup != setups) return;

        var ownId = Get<IPlayerService>().PlayerId.Current;
        var watched = answer.GuildProjectContribution.FirstOrDefault(entry => entry.PlayerId == ownId)?.WatchedAd ?? [];
        var buffs = Get<IBuffService>().Active.Current;
        foreach (var (index, (row, task, wanted)) in rows.Zip(tasks, requirements).Index())
        {
            var value = BuffedValue.Rounded(BuffQuery.ForGuildProjectAdValueUp(wanted), buffs);
            row.Setup(TargetOf(task), task.CurrentAmount, value, watched.ElementAtOrDefault(index));
            row.SetAdWatchedAsynchronousCallback(ReporterOf(task, row));
        }
    }

    /// <summary>Its answer is whether the video has counted. The dialog may be gone when the video ends.</summary>
    Func<bool, Task<bool>> ReporterOf(GuildProjectTaskParam task, VideoRewardedItemRequirementsDisplay row)
    {
        var (guilds, requests) = (Get<IGuildService>(), Get<IPlayerRequests>());
        var request = new WatchAdForGuildProjectRequest
        {
            BalancingId = task.BalancingId, InventoryGroupId = task.InventoryGroupId,
        };
        return async isWatched =>
        {
            if (!isWatched || await requests.AskAsync(request) is null) return false;
            if (!row.IsDestroyed) row.SetAdWatchCompleted(true);
            await guilds.RequestGuildProjectInfo();
            return true;
        };
    }
}
