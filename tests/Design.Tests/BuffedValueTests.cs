/*
 * Pins down how buffs change a value, which buffs apply to a building's production cost, and how
 * happiness changes costs and tournament points. The buff tests share one query, 100 wood for one
 * bakery, and vary a neutral buff from Cost() in one respect or a few, so a failing row points at
 * the rule that broke.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using static Kestrel.Tidewood.Design.Tests.SmallDesign;

namespace Kestrel.Tidewood.Design.Tests;

public class BuffedValueTests
{
    /// <summary>
    /// The ids of the building type (401), its group (4), the ground (1) and the building itself
    /// (7) differ, so that a mix-up of two of them fails a row of Reach.
    /// </summary>
    static readonly BuildingSite Bakery =
        new(new() { Id = new(401), BuildingGroupId = new(4) }, new(1), Happiness: 10) { BuildingId = 7 };

    static readonly BuffQuery WoodCost = BuffQuery.ForSpecificBuildingProductionCost(Bakery, new(Wood, 100));

    /// <summary>
    /// With its defaults this buff reaches the query but leaves the value as it is: it multiplies
    /// by 1 and adds 0.
    /// </summary>
    static BuffType Cost(double factor = 1, double more = 0, double before = 0, double after = 0) => new()
    {
        Context = BuffContext.Production,
        Target = BuffTarget.Cost,
        FactorMultiplication = factor,
        FactorAddition = more,
        Addition = before,
        OnTop = after,
    };

    /// <summary>
    /// Additions come first, factors multiply, factor additions are summed before they multiply,
    /// and OnTop comes last: 100 × 0.9 × 0.8 × 1.1 = 79.2, and (100 + 10) × (1 + 0.5 + 0.5) + 7 =
    /// 227. The dynamic buff brings in the bakery's happiness of 10, whose cost factor is 0.855.
    /// </summary>
    public static TheoryData<double, BuffType[]> Combinations => new()
    {
        { 100, [] },
        { 100, [new() { Context = BuffContext.Order }] },
        { 79.2, [Cost(factor: 0.9), Cost(factor: 0.8), Cost(more: 0.1)] },
        { 227, [Cost(before: 10), Cost(more: 0.5), Cost(more: 0.5), Cost(after: 7)] },
        { 120, [Cost(before: 10), Cost(before: 10)] },
        { 85.5, [Cost() with { Dynamic = true }] },
    };

    [Theory, MemberData(nameof(Combinations))]
    public void Additions_come_before_factors_and_the_rest_on_top(double value, BuffType[] active) =>
        Assert.Equal(value, BuffedValue.Of(WoodCost, active), 9);

    /// <summary>
    /// The text labels a row and shows up when it fails. Rows with a null id check that a buff tied
    /// to a hierarchy without naming a place in it doesn't reach the bakery.
    /// </summary>
    public static TheoryData<string, bool, BuffType> Reach => new()
    {
        { "everything", true, Cost() },
        { "any context", true, Cost() with { Context = BuffContext.Any, Target = BuffTarget.Any } },
        { "other target", false, Cost() with { Target = BuffTarget.Reward } },
        { "this item", true, Cost() with { TargetId = new("resources", 10), TargetGroupId = new(1) } },
        { "another item", false, Cost() with { TargetId = new("resources", 11) } },
        { "another storage", false, Cost() with { TargetGroupId = new(6) } },
        { "this ground", true, On(BuffHierarchy.BuildingGround, 1) },
        { "another ground", false, On(BuffHierarchy.BuildingGround, 2) },
        { "no ground", false, On(BuffHierarchy.BuildingGround, null) },
        { "this group", true, On(BuffHierarchy.BuildingGroup, 4) },
        { "another group", false, On(BuffHierarchy.BuildingGroup, 5) },
        { "this building", true, On(BuffHierarchy.Building, 7) },
        { "another building", false, On(BuffHierarchy.Building, 401) },
        { "the guild, which is above buildings", false, On(BuffHierarchy.Guild, null) },
    };

    [Theory, MemberData(nameof(Reach))]
    public void A_buff_reaches_what_it_names(string what, bool reaches, BuffType buff) =>
        Assert.True(reaches == BuffedValue.AppliesTo(buff, WoodCost), what);

    static BuffType On(BuffHierarchy hierarchy, int? id) =>
        Cost() with { Hierarchy = hierarchy, HierarchyId = id is { } place ? new("", place) : null };

    /// <summary>
    /// Compared without a tolerance, so the factor must come out as exactly this double.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(10, 0.855)]
    [InlineData(100, 0.37)]
    [InlineData(-10, 1.313)]
    [InlineData(-100, 3)]
    public void Happiness_makes_work_cheaper(long happiness, double factor) =>
        Assert.Equal(factor, Happiness.CostFactor(happiness));

    /// <summary>
    /// Zero points stay zero, but a single point isn't lost even at a happiness of -200.
    /// </summary>
    [Theory]
    [InlineData(0, -50, 0)]
    [InlineData(1, -200, 1)]
    [InlineData(100, 0, 100)]
    [InlineData(100, -10, 85)]
    [InlineData(100, 100, 300)]
    public void Happiness_wins_points(long points, long happiness, long expected) =>
        Assert.Equal(expected, Happiness.TournamentPoints(points, happiness));
}
