/*
 * Checks Ease.Evaluate, which takes the elapsed time and the duration, through plain numbers cast
 * to Ease, as they would come from data. One test holds all the numbers to the same rules at both
 * ends, the other compares single points inside chosen curves.
 */
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Tests.Motion;

public sealed class EaseTests
{
    /// <summary>
    /// Gives -1 to 37, since the second argument of Range is a count.
    /// </summary>
    public static TheoryData<int> Numbers => [.. Enumerable.Range(-1, 39)];

    [Theory]
    [MemberData(nameof(Numbers))]
    public void Every_curve_ends_exactly_at_1_and_takes_no_time_for_no_duration(int number)
    {
        var ease = (Ease)number;

        // Number 36 is at its end value from the first moment on.
        Assert.Equal(number == 36 ? 1 : 0, ease.Evaluate(0, 3));
        Assert.Equal(1, ease.Evaluate(3, 3));
        Assert.Equal(1, ease.Evaluate(3.1f, 3));
        Assert.Equal(1, ease.Evaluate(0, 0));
        // Just before the end the value must be near 1 already, or the exact 1 at the end would
        // show as a jump.
        Assert.InRange(ease.Evaluate(2.9999f, 3), .99f, 1.01f);
    }

    /// <summary>
    /// Times are fractions of a duration of 8, so .25 is evaluated at 2 of 8. Numbers 0 and 34
    /// share the .4375 of number 6, which is 1 - .75 * .75.
    /// </summary>
    [Theory]
    [InlineData(1, .25f, .25f)]
    [InlineData(2, .25f, .0761205f)]
    [InlineData(3, .25f, .3826834f)]
    [InlineData(4, .25f, .1464466f)]
    [InlineData(5, .25f, .0625f)]
    [InlineData(6, .25f, .4375f)]
    [InlineData(7, .75f, .875f)]
    [InlineData(10, .25f, .0625f)]
    [InlineData(12, .5f, .9375f)]
    [InlineData(16, .75f, .984375f)]
    [InlineData(17, .5f, .03125f)]
    [InlineData(19, .75f, .984375f)]
    [InlineData(20, .6f, .2f)]
    [InlineData(22, .25f, .0669873f)]
    [InlineData(23, .8f, -.4230699f)]
    [InlineData(24, .2f, .8269301f)]
    [InlineData(25, .75f, 1.0018578f)]
    [InlineData(26, .5f, -.0876975f)]
    [InlineData(27, .5f, 1.0876975f)]
    [InlineData(28, .25f, -.0996819f)]
    [InlineData(29, .25f, .0273438f)]
    [InlineData(30, .5f, .765625f)]
    [InlineData(31, .25f, .1171875f)]
    [InlineData(0, .25f, .4375f)]
    [InlineData(34, .25f, .4375f)]
    [InlineData(36, .25f, 1)]
    public void Numbers_from_data_mean_the_known_curves(int number, float time, float expected) =>
        Assert.Equal(expected, ((Ease)number).Evaluate(time * 8, 8), .00001f);
}
