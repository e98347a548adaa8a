/*
 * Both tests let an Islander play a seeded design for simulated time and then check what came of
 * it. The first plays three days through a Diary, which sums up level, idle time and habits per
 * day; the second makes one visit of twenty minutes and looks at the level alone.
 */
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>The beginning of the two months that <c>./bench Game months</c> plays.</summary>
public sealed class DaysOfPlayTests
{
    [Fact]
    public void A_newcomer_gets_on_and_always_has_something_to_do()
    {
        using var island = new TestIsland(
            design: TestIsland.DesignWithStory, calendar: true, neighbours: true, frame: .1).Enter();
        var player = new Islander(island) { TimesByHand = 4 };
        var diary = new Diary(player);

        diary.Play(days: 3);

        Assert.InRange(diary.Days[^1].Level, 9, 13);
        // Idle time starts from zero each day, so this allows under 8 of the 40 minutes that two
        // visits make.
        Assert.All(diary.Days, day => Assert.True(day.Idle.TotalMinutes < 8, $"{day}"));
        // At least half the tries must succeed: 3 of 6 passes, 2 of 5 does not.
        Assert.All(player.ByHand, thing => Assert.True(thing.Value.Hits * 2 >= thing.Value.Tries,
            $"The simulated player mostly fails at {thing}. What they press stands in a habit in Play/Habits."));
        Assert.True(diary.Ledger.Habits.Count() >= 15, $"{diary.Ledger}");
    }

    [Fact]
    public void Whoever_follows_the_lessons_is_soon_on_the_way()
    {
        using var island = new TestIsland(
            design: TestIsland.DesignWithStory, configure: options => options with { HasTutorial = true }, frame: .05)
            .Enter();
        var player = new Islander(island) { TimesByHand = 4 };

        player.Visit(TimeSpan.FromMinutes(20));

        Assert.True(player.Level >= 3, $"level {player.Level}");
    }
}
