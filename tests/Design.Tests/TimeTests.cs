/*
 * Fixes the edges of time windows and of continuous production, where a single second decides.
 */
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Tests;

public class TimeTests
{
    /// <summary>
    /// The start belongs to the window in both readings. The end, 20, counts only for
    /// ContainsThroughEnd.
    /// </summary>
    [Theory]
    [InlineData(9, false, false)]
    [InlineData(10, true, true)]
    [InlineData(19, true, true)]
    [InlineData(20, false, true)]
    [InlineData(21, false, false)]
    public void The_last_second_counts_for_boards_only(long now, bool contains, bool containsThroughEnd)
    {
        var window = new TimeWindow(10, 20);
        Assert.Equal(contains, window.Contains(now));
        Assert.Equal(containsThroughEnd, window.ContainsThroughEnd(now));
    }

    /// <summary>
    /// An end of 0 means open-ended, not a window that is already over.
    /// </summary>
    [Fact]
    public void An_end_of_zero_never_comes() => Assert.True(new TimeWindow(10, 0).Contains(1_000_000));

    /// <summary>
    /// The first product is there at endTime itself and another follows every 60 seconds: at 160 it
    /// is 60 / 60 + 1 = 2. The stack stops at 10 however late it is.
    /// </summary>
    [Theory]
    [InlineData(99, 0)]
    [InlineData(100, 1)]
    [InlineData(159, 1)]
    [InlineData(160, 2)]
    [InlineData(100_000, 10)]
    public void Products_of_a_constant_production_pile_up(long now, long products) =>
        Assert.Equal(products, Production.ConstantProducts(now, endTime: 100, duration: 60, maxStackSize: 10));
}
