using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Tests;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>Opens every dialog of the gallery: for the first time, and then again and again.</summary>
static class Dialogs
{
    const int TwoFrames = 33, Slowest = 3, WarmUp = 3, Rounds = 10;

    public static void Run()
    {
        using var island = new TestIsland(sample: SampleStart.GalleryLevel);
        island.Player.Until(() => island.Get<Gallery>().IsReady);
        var first = OpenAll(island);
        Figures.Title($"{first.Count} dialogs");
        Figures.Print("opening one for the first time", Measure.Median(first.Values), "ms", atMost: TwoFrames);
        foreach (var (scene, time) in first.OrderByDescending(dialog => dialog.Value).Take(Slowest))
            Figures.Print($"among the slowest: {scene}", time, "ms", atMost: TwoFrames);

        for (var round = 0; round < WarmUp; round++) OpenAll(island);
        var before = Measure.Megabytes();
        for (var round = 0; round < Rounds; round++) OpenAll(island);
        Figures.Print($"memory left by opening each {Rounds} times", Measure.Megabytes() - before, "MB", atMost: 2);
    }

    /// <summary>Milliseconds for each scene's first frame. Pictures may arrive later.</summary>
    static Dictionary<string, double> OpenAll(TestIsland island)
    {
        Dictionary<string, double> times = [];
        foreach (var scene in island.Get<Gallery>().Names)
        {
            View view = null!;
            island.Player.WaitsForOutsideWork = false;
            var time = Measure.Once(() =>
            {
                view = island.Finish(island.Get<Gallery>().ShowAsync(scene));
                island.Player.RunFor(1 / 60d);
            });
            island.Player.WaitsForOutsideWork = true;
            Close(island, view);

            // Scenes of widgets alone are shown in a view of the engine.
            if (view.GetType().Assembly == typeof(GameSetup).Assembly) times[scene] = time;
        }
        return times;
    }

    static void Close(TestIsland island, View view)
    {
        island.Player.RunFor(.5);
        view.CompleteWithDefault();
        island.Player.Until(() => view.IsDestroyed);
        island.Get<Scenery>().Update(); // the painter's task, if there were one
    }
}
