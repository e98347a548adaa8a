/*
 * Checks which piece of land is advised next for a given growth direction and set of unlocked
 * expansions.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class ExpansionAdviceTests
{
    /// <summary>On 3 × 3 expansions: 7 8 9 lie above 4 5 6, and those above 1 2 3.</summary>
    [Theory]
    [InlineData(Growth.RightUp, new[] { 1 }, 2)]
    [InlineData(Growth.UpRight, new[] { 1 }, 4)]
    [InlineData(Growth.LeftDown, new[] { 9 }, 8)]
    [InlineData(Growth.RightUp, new[] { 1, 2 }, 4)]
    [InlineData(Growth.RightUp, new[] { 1, 2, 3, 4, 6 }, 5)] // a hole
    [InlineData(Growth.RightUp, new[] { 7, 8 }, 4)] // the far side is the ground's end
    [InlineData(Growth.RightUp, new int[0], null)]
    [InlineData(Growth.RightUp, new[] { 1, 2, 3, 4, 5, 6, 7, 8, 9 }, null)]
    public void Land_stays_compact_and_grows_as_designed(Growth growth, int[] unlocked, int? advised)
    {
        // Compactness comes before direction: with 1 and 2 unlocked, RightUp advises 4 and not 3,
        // which would make a long strip. With nothing unlocked, or everything, there is no advice.
        var layout = new GroundLayout { WidthInExpansions = 3, HeightInExpansions = 3 };
        var type = new BuildingGroundType { Growth = growth, Layout = layout };
        Assert.Equal(advised, ExpansionAdvice.Next(new(type, 1, unlocked.ToHashSet())));
    }
}
