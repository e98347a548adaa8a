/*
 * Update counts frames against the stage's clock and, once the interval has passed, writes the
 * rate and starts counting anew.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>Frames a second, averaged over half a second.</summary>
public sealed class SimpleFpsCounter : Label, IUpdated
{
    const double Interval = .5;

    double since;
    int frames;

    public SimpleFpsCounter() => Style = TextStyles.On(Palette.Ink, 30);

    public void Update(float delta)
    {
        frames++;
        var elapsed = Stage.Loop.Now - since;
        if (elapsed < Interval) return;
        // Divides by the time really elapsed, which may exceed Interval: 31 frames in .52 s give
        // 60.
        Text = $"{frames / elapsed:0} FPS";
        StartCounting();
    }

    /// <summary>
    /// Otherwise the first average would include time before it was enabled.
    /// </summary>
    protected override void OnEnabled() => StartCounting();

    void StartCounting()
    {
        since = Stage.Loop.Now;
        frames = 0;
    }
}
