using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tests.Play.Habits;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play;

public sealed class BadDayTests
{
    /// <summary>Between two looks at the island. Nothing takes just that long, so a late start is harmless.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(53);

    [Fact]
    public void Lost_answers_restarted_servers_and_killed_games_change_nothing()
    {
        var good = Play(hasMishaps: false);
        var bad = Play(hasMishaps: true);

        Assert.Equal(good, bad);
        Assert.DoesNotContain(" 0 fish", good[^1]);
    }

    /// <summary>What the server has of the player after each look, without times.</summary>
    static List<string> Play(bool hasMishaps)
    {
        using var island = new TestIsland(
            keepsWorld: true, design: WithoutHurry(), frame: .1).Enter();
        // What is done in between would come in another order, and luck with it. That also chooses the daily deals.
        IHabit[] habits = [.. HabitList.Create().Where(habit => habit is not (NowAndThen or FindingBargains))];
        // Once all fish are caught, the next come at a time of their own.
        habits.OfType<GoingFishing>().Single().CatchesPerVisit = 5;
        var player = new Islander(island) { TimesByHand = 0, Habits = habits };
        var mishaps = new Mishaps(island, seed: 1);
        var start = island.Server.Time.GetUtcNow();
        List<string> states = [];
        for (var look = 1; look <= 10; look++)
        {
            if (hasMishaps) mishaps.Begin();
            for (var isNew = true; ; isNew = false)
                try
                {
                    player.Tidy(isNew);
                    break;
                }
                catch (GameKilledException)
                {
                    island.RestartGame();
                    island.Enter();
                    mishaps.Begin();
                }
            if (hasMishaps) mishaps.End();
            states.Add(Describe(island.Ask(new PlayerGameStateRequest())));
            island.Player.Sleep(start + look * Pause - island.Server.Time.GetUtcNow());
        }
        if (!hasMishaps) return states;
        Assert.True(mishaps.Count > 10);
        ForgiveNews(island);
        return states;
    }

    /// <summary>They complain whenever they can't be loaded, even though they try again.</summary>
    static void ForgiveNews(TestIsland island)
    {
        for (var left = island.Errors.Count; left > 0 && island.Errors.TryDequeue(out var error); left--)
            if (!error.Contains("Page load failed")) island.Errors.Enqueue(error);
    }

    /// <summary>
    /// Otherwise, each second that it takes to connect again would bring some coins, and other fish would swim by.
    /// </summary>
    static DesignData WithoutHurry()
    {
        const int Hour = 3600;
        var design = DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content"));
        Change(nameof(DesignData.Recipes), design.Recipes,
            recipe => !recipe.HasConstantProduction ? recipe : recipe with
            {
                ProductionTime = Hour,
                Reward = [.. recipe.Reward.Select(reward => reward * (Hour / recipe.ProductionTime))],
            });
        // No builder may come free before one look ends, but not before the other.
        Change(nameof(DesignData.Buildings), design.Buildings,
            building => building with { ConstructionTime = Math.Max(building.ConstructionTime, Hour / 2) });
        Change(nameof(DesignData.FishableContainers), design.FishableContainers,
            fish => fish with { ExpirationTimer = 100 * Hour });
        return design;

        void Change<T>(string list, IEnumerable<T> records, Func<T, T> change) where T : class, IRecord<T> =>
            typeof(DesignData).GetProperty(list)!.SetValue(design, Catalogue.Create<T>([.. records.Select(change)]));
    }

    static string Describe(PlayerGameStateResponse state) => string.Join(", ",
    [
        $"level {state.PlayerLevel}, {state.FishingEncyclopedia.Sum(kind => kind.AmountCaught)} fish",
        .. state.Item.OrderBy(item => item.InventoryGroupId).ThenBy(item => item.BalancingId)
            .Select(item => $"{item.InventoryGroupId}/{item.BalancingId}: {item.Amount}"),
        .. state.Building.Select(building => $"{building.BuildingId} {building.BalancingId} {building.Grid}"),
    ]);
}
