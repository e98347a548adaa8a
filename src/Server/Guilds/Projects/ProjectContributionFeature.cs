/*
 * Turns collected goods and watched videos into progress of the guild's running project. Collected
 * products arrive as a fact in OnFact and go through Contribute, which drops what isn't wanted and
 * applies buffs; WatchVideo makes its own checks. Both end in Credit, which raises the tasks and
 * the member's points, completes the run once nothing is missing, and pushes the result. Credit
 * needs a running project, and leaves that check and those on the member to its callers.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Island;
using Kestrel.Tidewood.Server.Progression;
using Kestrel.Tidewood.Server.Services;

namespace Kestrel.Tidewood.Server.Guilds.Projects;

/// <summary>
/// The points are those of a single credit, not the member's total in the run.
/// </summary>
sealed record GuildProjectHelped(Id<GuildProjectType> Project, int Points) : Fact;

/// <summary>What members collect on their islands counts for the running project. They keep the goods.</summary>
sealed class ProjectContributionFeature(
    GuildStore guilds, GuildRoster roster, BuffFeature buffs, VideoRewardFeature videos, ProjectRecords records,
    ProjectRunFeature runs) : Feature
{
    /// <summary>What the running project still lacks; nothing if none runs.</summary>
    public static IReadOnlyList<ItemTransaction> OpenTasks(Guild guild) =>
    [
        .. from task in guild.Get<GuildProjectState>().Running?.Tasks ?? []
        where task.Missing() > 0
        select new ItemTransaction(task.Wanted.Item, task.Missing()),
    ];

    /// <summary>
    /// Counts goods as collected by a member, as far as the running project lacks them. The last piece completes it.
    /// It never refuses: without a guild or a project, and in probation, nothing happens.
    /// </summary>
    public void Contribute(Player player, params IReadOnlyList<ItemTransaction> goods)
    {
        if (roster.Of(player) is not { } guild || roster.IsInProbation(player))
            return;

        // IntersectBy keeps just the first entry for an item, so callers have to add up goods of
        // the same item beforehand.
        var wanted = goods.IntersectBy(OpenTasks(guild).Select(task => task.Item), good => good.Item).ToList();
        if (wanted.Count == 0)
            return;

        var active = buffs.Active(player);
        Credit(guild, player, wanted.Select(good =>
            good with { Amount = BuffedValue.Rounded(BuffQuery.ForGuildProjectContributionReward(good), active) }));
    }

    /// <summary>Adds to the tasks of the running project, and tells all members. It checks nothing.</summary>
    public void Credit(Guild guild, Player player, IEnumerable<ItemTransaction> amounts)
    {
        var run = guild.Get<GuildProjectState>().Running!;
        var points = 0;
        foreach (var (item, amount) in amounts)
            if (run.Tasks.Find(task => task.Wanted.Item == item) is { } task)
            {
                // With 40 wanted and 10 collected, an amount of 50 counts as 30, and a negative
                // one as 0; at a contribution value of 2, the 30 bring 60 points. Clamping before
                // the cast keeps a huge amount from overflowing.
                var counted = (int)Math.Clamp(amount, 0, task.Missing());
                task.Collected += counted;
                points += counted * task.Wanted.ContributionValue;
            }
        // Goods that bring no points create no helper here, and so no place in the ranking.
        if (points > 0)
        {
            run.HelperOf(player.Id).Points += points;
            player.Report(new GuildProjectHelped(run.Project, points));
        }

        // The points have to be in by now, because Complete ranks and rewards the helpers and then
        // replaces the run. The push comes last, so it shows the state after that.
        if (run.Tasks.TrueForAll(task => task.Missing() == 0))
            runs.Complete(guild);
        records.Push(guild);
    }

    public override void OnFact(Player player, Fact fact)
    {
        if (fact is ProductsCollected collected && player.HasFeature(FeatureUnlockType.GuildProjects))
            Contribute(player, collected.Products.Summed());

        // Who leaves gives up the reward; the goods stay counted.
        if (fact is GuildLeft left)
            guilds.Find(left.GuildId)?.Get<GuildProjectState>().Running?.Helpers
                .RemoveAll(helper => helper.Player == player.Id);
    }

    [Command(CommandCode.GuildProjectContributionInfo)]
    GuildProjectContributionInfoResponse List(Player player, GuildProjectContributionInfoRequest request)
    {
        // A request for a project that isn't running gets an empty ranking, not a refusal.
        var run = roster.Require(player).Get<GuildProjectState>().Running;
        return new()
        {
            BalancingId = request.BalancingId,
            GuildProjectContribution = { run?.Project.Value == request.BalancingId ? records.Ranking(run) : [] },
        };
    }

    [Command(CommandCode.WatchAdForGuildProject)]
    WatchAdForGuildProjectResponse WatchVideo(Player player, WatchAdForGuildProjectRequest request)
    {
        var guild = roster.RequireProven(player);
        player.RequireFeature(FeatureUnlockType.GuildProjects);
        var run = guild.Get<GuildProjectState>().Running ?? throw new Refused(StatusCode.GuildProjectNotAvailable);
        var item = new InventoryItemData(request.InventoryGroupId, request.BalancingId);
        // The task's index serves as its identity in Videos. That holds as long as the order of
        // the run's tasks stays the same. A full task isn't found, so no video is spent on it.
        var place = run.Tasks.FindIndex(task => task.Wanted.Item == item && task.Missing() > 0);
        if (place < 0)
            throw new Refused(StatusCode.InvalidItemId);

        // HelperOf may add the member here, with 0 points until Credit runs.
        var watched = run.HelperOf(player.Id).Videos;
        if (watched.Contains(place))
            throw new Refused(StatusCode.PlayerActionCounterLimitReached);

        // Counted before the place is noted: if this throws, the task stays open for another try.
        videos.CountAndPush(player, AdvertisementPlacement.GuildProject);
        watched.Add(place);
        // The value is derived from the task's wanted contribution; Credit then caps it at what is
        // still missing.
        var query = BuffQuery.ForGuildProjectAdValueUp(run.Tasks[place].Wanted);
        Credit(guild, player, [new(item, BuffedValue.Rounded(query, buffs.Active(player)))]);
        return new();
    }
}
