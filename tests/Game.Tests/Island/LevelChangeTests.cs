/*
 * Holds LevelChange.Between against the shipped design: each further building level must offer a
 * gain, and without a next level there are facts but no next values.
 */
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class LevelChangeTests
{
    [Fact]
    public void Each_level_has_something_to_look_forward_to()
    {
        var design = TestIsland.Design;
        // Collects the names of levels that offer nothing, so a failure lists them. A burden or a
        // mere star doesn't count as a gain.
        Assert.Empty(
            from building in design.Buildings
            let next = design.Levels.After(building)
            where next is not null && !LevelChange.Between(design, building, next)
                .Any(change => change is { Next: not null, IsBurden: false, Icon: not "star" })
            select next.Name);
    }

    [Fact]
    public void What_stays_has_no_next_value()
    {
        var design = TestIsland.Design;
        var bakery = design.Buildings["bakery-1"];
        var facts = LevelChange.Between(design, bakery, next: null);
        Assert.Contains(facts, fact => fact.Icon == "bread");
        Assert.All(facts, fact => Assert.Null(fact.Next));
    }
}
