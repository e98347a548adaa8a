using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Tests.Painting;

public sealed class RectTests
{
    /// <summary>In a window of 800 x 740, a fraction of a pixel once kept the guide's arrow from its place.</summary>
    [Fact]
    public void A_part_is_within_the_whole_wherever_it_lies()
    {
        var whole = new Rect(0, 0, 800 / .56f, 740 / .56f);
        for (var x = 0; x < 700; x++) Assert.True(whole.Contains(new Rect(x / .56f, x / .56f, 96, 34.7f)));
        Assert.False(whole.Contains(new Rect(-.1f, 5, 96, 96)));
        Assert.False(whole.Contains(new Rect(5, 5, 96, 1400)));
    }
}
