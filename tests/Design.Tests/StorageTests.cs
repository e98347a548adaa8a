/*
 * Tests how much a storage holds and what doesn't fit into it. Room builds the buffs that widen a
 * group's storage, and the groups come from SmallDesign, where they are unlimited, limited as a
 * whole or limited for each item.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using static Kestrel.Tidewood.Design.Tests.SmallDesign;

namespace Kestrel.Tidewood.Design.Tests;

public class StorageTests
{
    static BuffType Room(int group, double addition) => new()
    {
        Context = BuffContext.StorageLimit,
        Target = BuffTarget.InventoryGroup,
        TargetId = new("inventoryGroups", group),
        Addition = addition,
    };

    /// <summary>
    /// Null means no limit, while a limited group without buffs holds 0. Buffs for other groups are
    /// ignored. Additions are summed before the factor: (50 + 25) * 1.1 = 82.5, which becomes 83.
    /// </summary>
    public static TheoryData<long?, int, BuffType[]> Limits => new()
    {
        { null, 6, [] },
        { 0, 1, [] },
        { 50, 1, [Room(1, 50), Room(7, 20)] },
        { 75, 1, [Room(1, 50), Room(1, 25)] },
        { 83, 1, [Room(1, 50), Room(1, 25), Room(1, 0) with { FactorAddition = 0.1 }] },
    };

    [Theory, MemberData(nameof(Limits))]
    public void Limits_come_from_buffs_alone(long? limit, int group, BuffType[] active) =>
        Assert.Equal(limit, Storage.Limit(Data.InventoryGroups[new Id<InventoryGroupType>(group)], active));

    static readonly InventoryItemData Axe = new(7, 1), Saw = new(7, 2);

    /// <summary>
    /// The player holds 30 pearls of the 50 goods allowed, so 20 more fit. Gains are taken in
    /// order, and the excess falls on the later ones: 15 wood leave room for 5 of 10 stone. Tools
    /// have a limit of 5 for each item, so the axes take no room from the saws.
    /// </summary>
    public static TheoryData<ItemTransaction[], ItemTransaction[]> Gains => new()
    {
        { [new(Wood, 10), new(Stone, 10)], [] },
        { [new(Wood, 15), new(Stone, 10)], [new(Stone, 5)] },
        { [new(Wood, 15), new(Wood, 15)], [new(Wood, 10)] },
        { [new(Axe, 5), new(Saw, 8)], [new(Saw, 3)] },
        { [new(Coins, 1_000_000)], [] },
    };

    [Theory, MemberData(nameof(Gains))]
    public void Gains_for_one_storage_must_fit_together(ItemTransaction[] gains, ItemTransaction[] excess) =>
        Assert.Equal(
            excess, Storage.Excess(Data, new TestPlayer { Held = [new(Pearl, 30)] }, [Room(1, 50), Room(7, 5)], gains));
}
