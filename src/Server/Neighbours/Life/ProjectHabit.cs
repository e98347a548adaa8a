using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Guilds.Projects;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>Simulated members add to the running project and the funds. A simulated leader starts projects.</summary>
sealed class ProjectHabit(
    DesignData design, Players players, ProjectContributionFeature contributions, NeighbourActs acts)
    : Feature, IGuildHabit
{
    const int StartInterval = 10 * 60, UpgradeInterval = 60 * 60, DonationInterval = 2 * 60 * 60;

    /// <summary>Members whose levels add up to this collect what a project's first difficulty takes in a day.</summary>
    const double LevelsPerProjectDay = 70;

    public void Play(GuildRound round)
    {
        foreach (var neighbour in round.Neighbours)
            Contribute(round, neighbour);

        if (round.Happens(DonationInterval) && round.Somebody() is { } donor)
            Donate(donor);
        if (round.Leader is not { } leader)
            return;
        if (round.Guild.Get<GuildProjectState>().Running is null && round.Happens(StartInterval))
            Start(round, leader);
        if (round.Happens(UpgradeInterval))
            Upgrade(round, leader);
    }

    /// <summary>They collect no more for a higher difficulty: there the real members make the difference.</summary>
    void Contribute(GuildRound round, Neighbour neighbour)
    {
        if (round.Guild.Get<GuildProjectState>().Running is not { } run
            || design.GuildProjects.Find(run.Project)?.GetDifficultyLevel(1) is not { } easiest)
            return;
        var player = players.Peek(neighbour.Id)!;
        var days = neighbour.DaysPlayed(Math.Max(run.StartTime, round.Now - round.Elapsed), round.Now);
        var share = days * player.Profile.Level / LevelsPerProjectDay;
        contributions.Contribute(player,
        [
            .. from task in easiest.RequiredResources
               let amount = (long)(task.Amount * share + round.Random.NextDouble())
               where amount > 0
               select new ItemTransaction(task.Item, amount),
        ]);
    }

    /// <summary>The smallest gift, so that those of the real members still count.</summary>
    void Donate(Neighbour donor)
    {
        var gift = design.ResourceExchangeContainers
            .Where(offer => offer.Category == ResourceExchangeCategory.GuildResourceExchange)
            .MinBy(offer => offer.Reward.Sum(reward => reward.Amount));
        if (gift is null)
            return;
        acts.Supply(donor, gift.Cost);
        acts.Do(donor, new BuyGuildResourceExchangeContainerRequest { Id = gift.Id.Value });
    }

    /// <summary>Any that is open to the guild, and at most one difficulty above what they would manage alone.</summary>
    void Start(GuildRound round, Neighbour leader)
    {
        var levels = round.Neighbours.Sum(each => players.Peek(each.Id)!.Profile.Level);
        var daring = round.Random.Next(1, 3) + (int)Math.Log2(Math.Max(1, levels / LevelsPerProjectDay));
        foreach (var project in design.GuildProjects.OrderBy(_ => round.Random.Next()))
        {
            var difficulty = Math.Min(daring, round.Guild.Get<GuildProjectState>().RecordOf(project.Id).MaxDifficulty);
            if (acts.Do(leader, new StartGuildProjectRequest
            {
                BalancingId = project.Id.Value, DifficultyLevel = difficulty,
            }))
                return;
        }
    }

    /// <summary>Nobody else in such a guild has the right. Unveiling is left to the real members.</summary>
    void Upgrade(GuildRound round, Neighbour leader)
    {
        foreach (var building in round.Guild.Get<GuildIslandState>().Buildings.ConvertAll(each => each.Id))
            if (acts.Do(leader, new UpgradeGuildBuildingRequest { BuildingId = building }))
                return;
    }
}
