using System.Diagnostics;
using System.Text.Json;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Tests;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>Opens every dialog of the gallery: for the first time, and then again and again.</summary>
static class Dialogs
{
    /// <summary>The argument for a process that only tells how long it took to open each for the first time.</summary>
    public const string FirstOpenings = "first-openings";

    const int TwoFrames = 33, Games = 3, Slowest = 3, WarmUp = 3, Rounds = 10;

    /// <summary>Seconds for the game to take in a scene's sample data. A player's has been there for long.</summary>
    const double Pause = .5;

    /// <param name="Time">Milliseconds until the dialog's first frame is over. Pictures may arrive later.</param>
    sealed record Opening(string Scene, double Time);

    public static void Run()
    {
        // Garbage is collected during another dialog each time, so the quickest of a few games counts.
        var first = Enumerable.Range(0, Games).SelectMany(_ => OpenInNewGame()).GroupBy(opening => opening.Scene)
            .Select(same => same.MinBy(opening => opening.Time)!).ToList();
        Figures.Title($"{first.Count} dialogs");
        Figures.Print("opening one for the first time", Measure.Median(first.Select(each => each.Time)), "ms",
            atMost: TwoFrames);
        foreach (var opening in first.OrderByDescending(each => each.Time).Take(Slowest))
            Figures.Print($"among the slowest: {opening.Scene}", opening.Time, "ms", atMost: TwoFrames);

        using var island = Start();
        for (var round = 0; round < WarmUp; round++) OpenAll(island);
        var before = Measure.Megabytes();
        for (var round = 0; round < Rounds; round++) OpenAll(island);
        Figures.Print($"memory left by opening each {Rounds} times", Measure.Megabytes() - before, "MB", atMost: 2);
    }

    public static void PrintFirstOpenings()
    {
        using var island = Start();
        Console.WriteLine(JsonSerializer.Serialize(OpenAll(island)));
    }

    /// <summary>The developers' console has a scene too.</summary>
    static TestIsland Start()
    {
        var island = new TestIsland(
            sample: SampleStart.GalleryLevel, configure: options => options with { IsForDevelopers = true });
        island.Player.Until(() => island.Get<Gallery>().IsReady);
        return island;
    }

    /// <summary>Only a new process does everything for the first time.</summary>
    static List<Opening> OpenInNewGame()
    {
        using var game = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, [FirstOpenings]) { RedirectStandardOutput = true })!;
        return JsonSerializer.Deserialize<List<Opening>>(game.StandardOutput.ReadToEnd())!;
    }

    static List<Opening> OpenAll(TestIsland island)
    {
        List<Opening> openings = [];
        var gallery = island.Get<Gallery>();
        foreach (var scene in gallery.Names)
        {
            Task<UiNode> prepared = null!;
            var time = Measure.Once(() => prepared = gallery.PrepareAsync(scene));
            if (!prepared.IsCompleted)
            {
                island.Finish(prepared);
                island.Player.RunFor(Pause);
                time = 0;
            }

            View view = null!;
            island.Player.WaitsForOutsideWork = false;
            time += Measure.Once(() =>
            {
                view = gallery.Open(scene, prepared.Result);
                island.Player.RunFor(1 / 60d);
            });
            island.Player.WaitsForOutsideWork = true;
            Close(island, view);

            // Scenes of widgets alone are shown in a view of the engine.
            if (view.GetType().Assembly == typeof(GameSetup).Assembly) openings.Add(new(scene, time));
        }
        return openings;
    }

    static void Close(TestIsland island, View view)
    {
        island.Player.RunFor(.5);
        view.CompleteWithDefault();
        island.Player.Until(() => view.IsDestroyed);
        island.Get<Scenery>().Update(); // the painter's task, if there were one
    }
}
