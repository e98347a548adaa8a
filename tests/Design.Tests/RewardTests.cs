/*
 * Works through the arithmetic of rewards on small hand-made data: steps on an event's ladder,
 * moves between tournament leagues, purchases left in a deal, the value of fish and the bits for
 * spawn points. The tests are independent; only the two about ladders share a helper.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Design.Tests;

public class RewardTests
{
    /// <summary>
    /// The points of each threshold come on top of the previous ones, so 10, 20, 30 are reached at
    /// 10, 30 and 60.
    /// </summary>
    static EventLevelBracket Ladder(int? loopStart, params int[] points) => new()
    {
        LoopStartIndex = loopStart,
        Threshold = [.. points.Select(needed => new EventThreshold { AdditionalRequiredPoints = needed })],
    };

    /// <summary>
    /// LoopStartIndex counts from 1, so after 60 the ladder repeats from the 20: the next steps are
    /// at 80 and 110.
    /// </summary>
    [Theory]
    [InlineData(9, 0)]
    [InlineData(10, 1)]
    [InlineData(30, 2)]
    [InlineData(60, 3)]
    [InlineData(79, 3)]
    [InlineData(80, 4)]
    [InlineData(110, 5)]
    public void A_ladder_goes_on_at_its_loop(long points, int steps) =>
        Assert.Equal(steps, Ladder(loopStart: 2, 10, 20, 30).StepsReached(points));

    /// <summary>
    /// A loop of 0 points could be climbed forever, and a start at 7 lies beyond the only
    /// threshold. Both must stop after the listed steps.
    /// </summary>
    [Theory]
    [InlineData(null, 10)]
    [InlineData(2, 10, 0)]
    [InlineData(7, 10)]
    public void A_loop_that_adds_nothing_ends_the_ladder(int? loopStart, params int[] points) =>
        Assert.Equal(points.Length, Ladder(loopStart, points).StepsReached(1000));

    /// <summary>
    /// Of ten ranks the first 3 rise and the last 2, 9 and 10, fall. The top and bottom leagues
    /// have nowhere further to go, so the level stays.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 2)]
    [InlineData(2, 3, 3)]
    [InlineData(2, 4, 2)]
    [InlineData(2, 9, 1)]
    [InlineData(3, 1, 3)]
    [InlineData(1, 10, 1)]
    public void Ranks_move_between_leagues(int level, int rank, int next)
    {
        var league = new TournamentLeague { AmountPromotions = 3, AmountDemotions = 2, FinalGroupSize = 10 };
        Assert.Equal(next, new TournamentType { League = [league, league, league] }.LevelAfter(level, rank));
    }

    /// <summary>
    /// With a maximum of 0 only the limit of this roll counts: 3 - 1 = 2. Otherwise the smaller
    /// remainder wins, 5 - 4 = 1, and it never drops below 0.
    /// </summary>
    [Theory]
    [InlineData(0, 50, 1, 2)]
    [InlineData(5, 4, 0, 1)]
    [InlineData(5, 7, 0, 0)]
    public void Deals_run_out(int max, int boughtEver, int boughtNow, int left) =>
        Assert.Equal(left, new HotDealType { MaxPurchaseAmount = max }.Left(boughtEver, boughtNow, limitOfThisRoll: 3));

    /// <summary>
    /// A threshold is reached at its exact weight. The value is weight * 2 * the multiplier of the
    /// highest rarity reached; multipliers replace each other, so 200 gives 200 * 2 * 2 = 800.
    /// </summary>
    [Theory]
    [InlineData(99, 1, 198)]
    [InlineData(150, 2, 450)]
    [InlineData(200, 3, 800)]
    public void Heavy_fish_are_rare_and_dear(int weight, int rarity, long value)
    {
        var fish = new FishableType
        {
            BaseRarity = 1,
            BaseSellValue = 2,
            RarityUpgrades =
            [
                new() { UpgradeThreshold = 100, RarityUpgradeMultiplier = 1.5 },
                new() { UpgradeThreshold = 200, RarityUpgradeMultiplier = 2 },
            ],
        };
        Assert.Equal(rarity, fish.GetRarityByWeight(weight));
        Assert.Equal(value, fish.GetSellValueForBaseResource(weight));
    }

    /// <summary>
    /// Id 1 sets bit 0 of the first word and 64 its sign bit, which reads as long.MinValue. The
    /// second word begins at bit 1 with id 65, so 127 lands on its sign bit.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 0)]
    [InlineData(64, long.MinValue, 0)]
    [InlineData(65, 0, 2)]
    [InlineData(127, 0, long.MinValue)]
    public void Spawn_points_fill_two_words(int id, long first, long second) =>
        Assert.Equal((first, second), FishBits.SpawnPoint(id));
}
