using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Quests;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class AchievementTests
{
    const int Day = 86_400;

    static readonly OrderboardSlotType Ship = new() { Id = new(7) };

    /// <summary>Steps: o an order, F a full ship, h a half-empty one, . two minutes, D a day.</summary>
    [Theory]
    [InlineData(AchievementTask.FulfillOrder, 0, "o.o.o.o", 4)]
    [InlineData(AchievementTask.FulfillOrder, 300, "o.o.o.o...o", 3)]
    [InlineData(AchievementTask.SendShip, 0, "FhoF", 3)]
    [InlineData(AchievementTask.SendConsecutiveFullShips, 0, "FFhF", 2)]
    [InlineData(AchievementTask.LogInStreak, 0, "oDoDoDDo", 3)]
    [InlineData(AchievementTask.HaveBuilding, 0, "", 2)]
    public async Task Progress_is_the_best_that_was_reached(AchievementTask task, int time, string steps, int progress)
    {
        var level = new AchievementLevel { AchievementStage = 1, AchievementTask = task, Time = time, Amount = 9 };
        await using var server = await TestServer.Start(
            With(new() { Achievements = [new() { Id = new(1), AchievementLevel = [level] }] }));
        await using var client = await server.Join();
        server.Time.Advance(TimeSpan.FromSeconds(1));

        foreach (var wait in steps.Split('o', 'F', 'h').Zip(steps.Where(step => step is not ('.' or 'D'))))
        {
            server.Time.Advance(TimeSpan.FromSeconds(wait.First.Sum(step => step == 'D' ? Day : 120)));
            Fact fact = wait.Second == 'o' ? new OrderFulfilled(Ship) : new VehicleSent(Ship, wait.Second == 'F');
            await server.Inside(game => game.Get<Players>()[1].Report(fact));
        }

        Assert.Equal(progress, (await client.Ask(new AchievementInfoRequest())).Achievements.Single().Progress);
    }

    [Fact]
    public async Task It_is_finished_once_its_last_level_is_reached_and_stays_so_when_that_is_claimed()
    {
        AchievementLevel[] levels =
            [new() { AchievementStage = 1, Amount = 1 }, new() { AchievementStage = 2, Amount = 2 }];
        await using var server = await TestServer.Start(With(
            new() { Achievements = [new() { Id = new(1), AchievementLevel = levels }] },
            start: Game.Start with { Features = [FeatureUnlockType.Achievements] }));
        await using var client = await server.Join();
        List<(int, bool, bool)> seen = [];
        await client.Ask(new AddAchievementProgressCheatRequest { BalancingId = 1, Amount = 2 });
        for (var claims = 0; claims <= levels.Length; claims++)
        {
            if (claims > 0) await client.Ask(new ClaimAchievementRequest { AchievementId = 1 });
            var told = (await client.Ask(new AchievementInfoRequest())).Achievements.Single();
            seen.Add((told.Level, told.Finished, told.CanBeClaimed));
        }
        Assert.Equal([(1, false, true), (2, true, true), (2, true, false)], seen);
    }
}
