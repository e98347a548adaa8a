/*
 * Checks which expansion ExpansionRecommendationFinder.Next advises on a small ground built in
 * memory. Each row gives a preferred direction, the land already open and the expected id, or null
 * where nothing is to be advised: with no land open, or with all nine open.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Island.Grounds;
using static Kestrel.Tidewood.Design.Island.ExpansionRecommendationPreferredDirection;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class ExpansionRecommendationTests
{
    /// <summary>On 3 × 3 expansions: 7 8 9 lie above 4 5 6, and those above 1 2 3.</summary>
    [Theory]
    [InlineData(RightUp, new[] { 1 }, 2)]
    [InlineData(UpRight, new[] { 1 }, 4)]
    [InlineData(LeftDown, new[] { 9 }, 8)]
    [InlineData(RightUp, new[] { 1, 2 }, 4)]
    [InlineData(RightUp, new[] { 1, 2, 3, 4, 6 }, 5)] // a hole
    [InlineData(RightUp, new[] { 7, 8 }, 4)] // the far side is the ground's end
    [InlineData(RightUp, new int[0], null)]
    [InlineData(RightUp, new[] { 1, 2, 3, 4, 5, 6, 7, 8, 9 }, null)]
    public void Land_stays_compact_and_grows_as_designed(
        ExpansionRecommendationPreferredDirection direction, int[] unlocked, int? advised)
    {
        var layout = new BuildingGroundImmutableData { WidthInExpansions = 3, HeightInExpansions = 3 };
        // One Expansion for each cell of the 3 × 3 layout. Compactness can outweigh the direction:
        // with 1 and 2 open, RightUp is advised 4, not 3.
        var type = new BuildingGroundType
        {
            PreferredDirection = direction, Layout = layout, Expansion = [.. Enumerable.Repeat(new Expansion(), 9)],
        };
        Assert.Equal(advised, ExpansionRecommendationFinder.Next(new(type, 1, unlocked.ToHashSet())));
    }
}
