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

    /// <summary>Milliseconds until a scene's first frame is over. Pictures may arrive later.</summary>
    /// <param name="Whole">With the developer commands by which some scenes get their sample data.</param>
    /// <param name="Own">From the start of the frame in which the dialog opens.</param>
    sealed record Opening(string Scene, double Whole, double Own);

    public static void Run()
    {
        using var island = new TestIsland(sample: SampleStart.GalleryLevel);
        island.Player.Until(() => island.Get<Gallery>().IsReady);
        var first = OpenAll(island);
        Figures.Title($"{first.Count} dialogs");
        Figures.Print("opening one for the first time", Measure.Median(first.Select(each => each.Whole)), "ms",
            atMost: TwoFrames);
        foreach (var opening in first.OrderByDescending(each => each.Whole).Take(Slowest))
            Figures.Print($"among the slowest: {opening.Scene}", opening.Whole, "ms", atMost: TwoFrames);
        foreach (var opening in first.OrderByDescending(each => each.Own).Take(Slowest))
            Figures.Print($"without waiting for sample data: {opening.Scene}", opening.Own, "ms", atMost: TwoFrames);

        for (var round = 0; round < WarmUp; round++) OpenAll(island);
        var before = Measure.Megabytes();
        for (var round = 0; round < Rounds; round++) OpenAll(island);
        Figures.Print($"memory left by opening each {Rounds} times", Measure.Megabytes() - before, "MB", atMost: 2);
    }

    static List<Opening> OpenAll(TestIsland island)
    {
        List<Opening> openings = [];
        foreach (var scene in island.Get<Gallery>().Names)
        {
            Task<View> shown = null!;
            island.Player.WaitsForOutsideWork = false;
            List<double> steps = [Measure.Once(() => shown = island.Get<Gallery>().ShowAsync(scene))];
            while (!shown.IsCompleted) steps.Add(Frame(island));
            steps.Add(Frame(island));
            island.Player.WaitsForOutsideWork = true;
            var view = island.Finish(shown);
            Close(island, view);

            // Scenes of widgets alone are shown in a view of the engine.
            if (view.GetType().Assembly == typeof(GameSetup).Assembly)
                openings.Add(new(scene, Whole: steps.Sum(), Own: steps[^2] + steps[^1]));
        }
        return openings;
    }

    static double Frame(TestIsland island) => Measure.Once(() => island.Player.RunFor(1 / 60d));

    static void Close(TestIsland island, View view)
    {
        island.Player.RunFor(.5);
        view.CompleteWithDefault();
        island.Player.Until(() => view.IsDestroyed);
        island.Get<Scenery>().Update(); // the painter's task, if there were one
    }
}
