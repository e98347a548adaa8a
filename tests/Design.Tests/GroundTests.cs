/*
 * Pins down the geometry of an island and the limits for building on it. The land tests share one
 * ground of three by three expansions in which number 3 is sea; the last two tests build their own
 * small data for group limits and for the effects of an upgrade.
 */
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Tests;

public class GroundTests
{
    static readonly BuildingGroundImmutableData Ground =
        new() { WidthInExpansions = 3, HeightInExpansions = 3, ExcludedExpansions = [3] };

    [Fact]
    public void Expansions_are_numbered_row_by_row()
    {
        // Numbers start at 1 and an expansion is 9 tiles wide and high. Tile (10, 20) lies in
        // column 1 and row 2, counted from 0, so its number is 2 * 3 + 1 + 1 = 8.
        Assert.Equal(8, Ground.PositionToExpansionId(10, 20));
        Assert.Equal((9, 18), Ground.ExpansionIdToOriginGridPosition(8));
        // Neighbours are purely geometric: number 3 is listed although it is sea.
        Assert.Equal([1, 3, 5], Ground.NeighboursOf(2).Order());
        // 6 ends its row, so 7, the next number, is no neighbour.
        Assert.Equal([3, 5, 9], Ground.NeighboursOf(6).Order());
    }

    /// <summary>
    /// Only expansion 1 is owned, so 2 beside it and 4 in the next row can be bought. An owned
    /// expansion and the number 0 are refused.
    /// </summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(4, true)]
    [InlineData(5, false)] // touches only by its corner
    [InlineData(1, false)]
    [InlineData(0, false)]
    public void Land_grows_along_its_edges(int expansion, bool can) =>
        Assert.Equal(can, Ground.IsExpansionPurchasable(expansion, [1]));

    /// <summary>
    /// Expansion 3 touches the owned 2, but being excluded outweighs that.
    /// </summary>
    [Fact]
    public void Sea_stays_sea() => Assert.False(Ground.IsExpansionPurchasable(3, [2]));

    /// <summary>
    /// Expansion 1 covers tiles 0 to 8. The barn is 3 by 2, so at x = 7 it would reach tile 9;
    /// rotated it is only 2 wide and fits.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false, true)]
    [InlineData(6, 7, false, true)]
    [InlineData(7, 7, false, false)] // leaves the unlocked land
    [InlineData(7, 6, true, true)]
    [InlineData(-1, 0, false, false)]
    [InlineData(3, 3, false, false)] // the house is there
    public void Buildings_need_free_unlocked_tiles(int x, int y, bool rotated, bool free)
    {
        var barn = new BuildingType { XExtend = 3, YExtend = 2 };
        var house = new Footprint(4, 4, 2, 2);
        Assert.Equal(free, Ground.AreTilesFree(Footprint.Of(barn, x, y, rotated), [1], [house]));
    }

    /// <summary>
    /// The last entry whose level has been reached applies, so level 9 still has 2. Before the
    /// first entry, and where the amount is -1, the result is null.
    /// </summary>
    [Theory]
    [InlineData(0, null)]
    [InlineData(1, 2)]
    [InlineData(9, 2)]
    [InlineData(10, 4)]
    [InlineData(35, null)]
    public void A_group_is_limited_by_level(int playerLevel, int? max) => Assert.Equal(max, new BuildingGroupType
    {
        MaxAmount =
        [
            new() { PlayerLevel = 1, Amount = 2 }, new() { PlayerLevel = 10, Amount = 4 },
            new() { PlayerLevel = 20, Amount = -1 },
        ],
    }.GetMaxAmount(playerLevel));

    [Fact]
    public void Growing_buildings_change_only_the_difference()
    {
        var (food, people, joy) =
            (new InventoryItemData(1, 1), new InventoryItemData(1, 2), new InventoryItemData(1, 3));
        var before = new BuildingEffects { EffectResources = [new(food, -2), new(people, 6), new(joy, 1)] };
        var after = new BuildingEffects { EffectResources = [new(food, -5), new(people, 10), new(joy, 1)] };
        // New minus old for each item: -5 - (-2) = -3 for food. Joy stays at 1 and is left out
        // instead of being listed with 0.
        Assert.Equal([new(food, -3), new(people, 4)], after.ResourcesBeyond(before));
    }
}
