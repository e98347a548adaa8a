/*
 * Checks how far a sign's bubble is moved so that a timer does not cover it.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Signs;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class SignSpacingTests
{
    static readonly Rect Timer = new(300, 300, 210, 69);

    /// <summary>
    /// The timer spans 300 to 510 across and starts at 300 down. A bubble at 490 moves 21 aside to
    /// 511; one ending at 330 moves up 31 to end at 299.
    /// </summary>
    [Theory]
    [InlineData(100, 300, 0, 0, 0)]
    [InlineData(490, 290, 0, 21, 0)]
    [InlineData(440, 230, 0, 0, -31)]
    [InlineData(440, 230, 220, 71, 0)] // The counters are in the way.
    public void A_bubble_steps_out_from_behind_a_timer(float x, float y, float top, float aside, float down)
    {
        var bubble = new UiNode();
        SignSpacing.Uncover([(bubble, new(x, y, 80, 100))], [(new UiNode(), Timer)], new([], top), top);
        Assert.Equal(new Vector3(aside, down, 0), bubble.Position);
    }
}
