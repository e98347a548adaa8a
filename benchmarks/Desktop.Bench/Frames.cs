/*
 * Plays the game on crowded islands in throwaway folders and compares the time of its frames with
 * a small and a large number of buildings. Watch settles each game, then Compare sets it against
 * BareDrawing in turns. Every game frame goes through Frame, which moves the game on by a sixtieth
 * of a second, however long the frame really took. Other benchmarks here borrow Settle, AtRest,
 * Pass and PrintMemory.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Hosting;
using Raylib_cs;

namespace Kestrel.Tidewood.Desktop.Bench;

/// <summary>Frames of crowded islands in a real window of 1280 × 720.</summary>
static class Frames
{
    public const int RestFrames = 30;

    const int StillFrames = 10;
    const int Few = 100, Many = 1000, PerSecond = 60, Rounds = 40, InARow = 5;

    /// <summary>Samples are played without the tutorial, which would never let the game come to rest.</summary>
    public static CommandLine Options => new() { IsPrivate = true, Sample = 1 };

    public static void Run()
    {
        var few = Watch(Few, framesPerSecond: PerSecond);
        var many = Watch(Many, framesPerSecond: null);
        // Ten times the buildings (1000 / 100) may cost at most ten times the time.
        Figures.Print($"against {Few} buildings", many / few, "×", atMost: Many / Few);
    }

    /// <summary>Milliseconds for a frame, half of the time.</summary>
    static double Watch(int buildings, double? framesPerSecond)
    {
        var folder = Directory.CreateTempSubdirectory("tidewood").FullName;
        // The callback hands its result out through this local, so it is read only after Play.Run
        // has returned.
        var time = 0d;
        Play.Run(Options, new(folder), Task.FromResult(CrowdedIsland.With(buildings)), game =>
        {
            Settle(game);
            Figures.Title($"A frame with {buildings:#,0} buildings");
            time = Compare(game, framesPerSecond);
            PrintMemory(game);
        });
        Directory.Delete(folder, recursive: true);
        return time;
    }

    static double Compare(GameHost game, double? framesPerSecond)
    {
        using var bare = new BareDrawing(game.Stage.Tools.Get<Scenery>(), game.Camera);
        var quickest = double.MaxValue;
        // One sample is five frames in a row, so the times and the quickest sample are for five
        // frames, not one.
        var times = Measure.InTurns(Rounds,
            () => quickest = Math.Min(quickest, Measure.Once(() => InARow.Times(() => Frame(game)))),
            () => InARow.Times(bare.Frame));
        Figures.Print("against bare drawing of the same triangles", times[0] / times[1], "×", atMost: 1.2);
        // A quickest sample of 20 ms for five frames gives 1000 * 5 / 20 = 250 frames a second.
        Figures.Print("frames a second, as long as nothing else disturbs", 1000 * InARow / quickest, "",
            atLeast: framesPerSecond);
        return times[0] / InARow;
    }

    public static void PrintMemory(GameHost game)
    {
        var frames = Enumerable.Range(0, PerSecond)
            .Select(_ => (double)Measure.Allocated(() => Frame(game), 1)).ToArray();
        // The median may be 0 although a few of the 60 frames take memory; the sum below shows
        // those.
        Figures.Print("memory taken by a still frame", Measure.Median(frames), "bytes", atMost: 0);
        Figures.Print("memory taken in a still second", frames.Sum() / 1000, "kB");
    }

    /// <summary>Lets the player come in and everything come to rest, as fast as it goes.</summary>
    public static void Settle(GameHost game)
    {
        var drawWorld = game.DrawWorld;
        // Without the world's drawing, 300 frames (five seconds of game time) pass faster. It is
        // put back for the last 60 frames, so that its first pictures are not measured either.
        game.DrawWorld = () => { };
        (5 * PerSecond).Times(() =>
        {
            game.Loop.WaitForOutsideWork(TimeSpan.FromSeconds(5));
            Frame(game);
        });
        game.DrawWorld = drawWorld;
        Raylib.SetTargetFPS(0);
        PerSecond.Times(() => Frame(game));
    }

    /// <summary>Milliseconds for a frame once everything has come to rest.</summary>
    public static double AtRest(GameHost game)
    {
        Pass(game, RestFrames);
        return Measure.Median(Enumerable.Range(0, StillFrames).Select(_ => Measure.Once(() => Pass(game, 1))));
    }

    public static void Pass(GameHost game, int frames) => frames.Times(() => Frame(game));

    static void Frame(GameHost game) => game.Frame(1d / PerSecond);

    static void Times(this int count, Action action)
    {
        for (var i = 0; i < count; i++) action();
    }
}
