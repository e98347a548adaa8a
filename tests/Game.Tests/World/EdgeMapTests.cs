/*
 * Checks the path along which badges travel near the window's edge and the layout that keeps them
 * apart. Coordinates have their origin in the middle of the window, with Y pointing up and angles
 * running from the right towards the top. EdgeMap supplies points and distances along the path,
 * EdgeMapBasic the bare edge where arrows end, and EdgeLayout takes a path and moves entries on it
 * until they no longer overlap each other or a sign.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Tests.World;

public sealed class EdgeMapTests
{
    const float Width = 77.5f;

    static readonly Vector2 Screen = new(1000, 600);
    static readonly Rect TopLeftPanel = new(-500, 150, 300, 150);

    /// <summary>
    /// For the 1000 by 600 window the last argument is taken off both half sizes: 500 - 112.75 =
    /// 387.25 and 300 - 112.75 = 187.25, the extents of the path that the expected values are built
    /// from.
    /// </summary>
    static EdgeMap Path(params Rect[] panels) => new(Screen, panels, Width / 2, 112.75f);

    /// <summary>
    /// An offset walks on from the point at the angle, upwards on the right side if positive. In
    /// the last row the walk starts at (0, -187.25), uses 387.25 to reach the corner and climbs the
    /// remaining 12.75, to Y = -174.5.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 387.25, 0)]
    [InlineData(45, 0, 187.25, 187.25)]
    [InlineData(0, 200, 374.5, 187.25)]
    [InlineData(0, -200, 374.5, -187.25)]
    [InlineData(270, 400, 387.25, -174.5)]
    public void Walks_along_the_path_turn_its_corners(float angle, float offset, float x, float y) =>
        Near(new(x, y), Path().GetOffsetPoint(angle, offset));

    [Fact]
    public void Distances_are_measured_along_the_path_and_across_zero()
    {
        Assert.Equal(387.25, Path().GetEdgeDelta(0, 45), .01);
        // Both points lie on the right side, 10 degrees above and below its middle, so the way
        // between them is twice 387.25 * tan(10°), about 136.6, and not the long way round.
        Assert.Equal(2 * 387.25 * Math.Tan(Math.PI / 18), Path().GetEdgeDelta(10, 350), .01);
    }

    [Fact]
    public void Badges_keep_a_margin_around_a_panel_and_arrows_end_at_it()
    {
        var path = Path(TopLeftPanel);
        for (var angle = 0; angle < 360; angle++)
            Assert.False(TopLeftPanel.Grown(Width / 2 - 1).Contains(path.GetEdgePoint(angle)), $"{angle}°");

        var edge = new EdgeMapBasic(Screen, [TopLeftPanel]);
        // The line from the middle falls by half its X, so it meets the panel's lower side, Y =
        // 150, at X = -300. The next target meets the window's side at (500, 50), and one inside
        // the window has no edge point.
        Near(new(-300, 150), edge.GetEdgePoint(default, new(-2000, 1000))!.Value);
        Near(new(500, 50), edge.GetEdgePoint(default, new(2000, 200))!.Value);
        Assert.Null(edge.GetEdgePoint(default, new(10, 10)));
    }

    [Fact]
    public void A_window_too_small_for_the_margin_still_has_a_path()
    {
        // Half the height is 50, less than the 112.75 to be taken off, so nothing is left of the
        // path vertically. Even a very long walk must then end at a finite point.
        var path = new EdgeMap(new(2000, 100), [], Width / 2, 112.75f);
        Assert.True(float.IsFinite(path.GetOffsetPoint(10, 100_000).Length()));
    }

    [Theory]
    [InlineData(10, -10, 38.75, -38.75)]
    [InlineData(0, 0, -38.75, 38.75)]
    [InlineData(20, 30, -13.75, 63.75)]
    [InlineData(20, 100, 20, 100)]
    public void Overlapping_badges_part_until_they_touch(float one, float other, float newOne, float newOther)
    {
        // Badges part evenly about their middle: 20 and 30 become 25 - 38.75 and 25 + 38.75. At 20
        // and 100 they are 80 apart, more than the width of 77.5, and stay. Results are read from
        // these same objects and sorted, as it does not matter which one goes up.
        EdgeLocatorEntry[] entries =
            [new() { Direction = new(387.25f, one) }, new() { Direction = new(387.25f, other) }];
        new EdgeLayout(Width).Place([.. entries], Path(), signs: []);
        Assert.Equal([Math.Min(newOne, newOther), Math.Max(newOne, newOther)],
            entries.Select(entry => MathF.Round(entry.Position.Y, 2)).Order());
    }

    [Fact]
    public void Badges_stay_apart_around_corners_panels_and_signs()
    {
        var sign = new Rect(340, -40, 80, 100);
        var path = Path(TopLeftPanel, new(150, -300, 350, 130));
        for (var degrees = 0; degrees < 360; degrees++)
        {
            List<EdgeLocatorEntry> entries = [Towards(degrees), Towards(degrees + 3), Towards(degrees + 8)];
            new EdgeLayout(Width).Place(entries, path, [sign]);
            for (var i = 0; i < entries.Count; i++)
                Assert.True(
                    Vector2.Distance(entries[i].Position, entries[(i + 1) % 3].Position) > Width - 1, $"{degrees}°");
            Assert.DoesNotContain(entries, entry => sign.Grown(Width / 2 - 1).Contains(entry.Position));
        }

        static EdgeLocatorEntry Towards(float degrees) =>
            new() { Direction = new(float.CosPi(degrees / 180), float.SinPi(degrees / 180)) };
    }

    static void Near(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < .01f, $"{actual} instead of {expected}");
}
