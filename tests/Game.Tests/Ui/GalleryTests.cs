using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class GalleryTests
{
    /// <summary>Whatever is logged as an error fails the test.</summary>
    [Theory]
    [InlineData("en", 3840, 2160, 1)]
    [InlineData("de", 800, 600, 1.5f)]
    public void Every_scene_opens_lacks_no_text_and_fits(string language, int width, int height, float textSize)
    {
        var window = new Rect(0, 0, width, height);
        using var island = new TestIsland(sample: SampleStart.GalleryLevel);
        island.Get<ILocalizationService>().TrySetLanguage(language);
        ((NoScreen)island.Get<IScreen>()).Size = new(width, height);
        island.Get<UiRoot>().PlayersFactor = textSize;
        foreach (var scene in island.Get<Gallery>().Names)
        {
            var view = island.Finish(island.Get<Gallery>().ShowAsync(scene));
            island.Player.RunFor(1);
            foreach (var frame in view.All<DialogFrame>())
                Assert.True(frame.WindowBounds == frame.WindowBounds.Within(window), $"{scene} is too large");
            view.CompleteWithDefault();
            island.Player.Until(() => view.IsDestroyed, what: $"the end of {scene}");
        }
        Assert.DoesNotContain(island.Lines, line => line.Contains("There is no text"));
    }
}
