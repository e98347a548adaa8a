using System.Numerics;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Desktop.Bench;

/// <summary>Frames over five full grounds: close up, on the way out and back, and all the way out.</summary>
static class ZoomFrames
{
    /// <summary>A round is a multiple of six frames, so moving shadows are drawn in the same frames of each.</summary>
    const int Rounds = 7, ZoomFrameCount = 45;

    const float CloseUp = 46;

    static readonly Vector3 Doorstep = new(38, 0, 42);

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("tidewood").FullName;
        Play.Run(Frames.Options, new(folder), Task.FromResult(CrowdedIsland.FullArchipelago()), game =>
        {
            Frames.Settle(game);
            var camera = game.Stage.Tools.Get<IGameCamera>();
            Figures.Title($"Five full grounds with {camera.ViewPoint.World.With<Building>().Count:#,0} buildings");
            Compare(game, camera);
        });
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Each round holds all three, so that a busy machine troubles them alike.</summary>
    static void Compare(GameHost game, IGameCamera camera)
    {
        var map = camera.ViewPoint.Get<CameraZoomSettings>().ZoomMinMax.Max;
        List<double> far = [];
        List<double[]> zooms = [];
        for (var round = 0; round < Rounds; round++)
        {
            camera.Place(Doorstep, CloseUp);
            var closeBefore = Frames.AtRest(game);
            var outward = Zoom(game, camera, CloseUp, map);
            var onMap = Frames.AtRest(game);
            var inward = Zoom(game, camera, map, CloseUp);
            camera.Place(Doorstep, CloseUp);
            var close = (closeBefore + Frames.AtRest(game)) / 2;
            far.Add(onMap / close);
            zooms.Add([.. outward.Concat(inward).Select(frame => frame / close)]);
        }
        var zooming = zooms.Select(frames => frames.Average());
        // A frame that is slow in one round only was disturbed by the machine.
        var slowest = Enumerable.Range(0, zooms[0].Length).Max(i => Measure.Median(zooms.Select(frames => frames[i])));
        Figures.Print("all the way out, against close up", Measure.Median(far), "×", atMost: 1.5);
        Figures.Print("during the zoom, against close up", Measure.Median(zooming), "×", atMost: 1.5);
        Figures.Print("the slowest frame of the zoom, against close up", slowest, "×", atMost: 1.5);

        camera.SetZoom(map);
        Frames.Pass(game, 5 * Frames.RestFrames);
        Frames.PrintMemory(game);
    }

    /// <summary>Milliseconds for each frame of an even turn of the wheel.</summary>
    static double[] Zoom(GameHost game, IGameCamera camera, float from, float to) =>
    [
        .. Enumerable.Range(1, ZoomFrameCount).Select(frame =>
        {
            camera.SetZoom(from * MathF.Pow(to / from, (float)frame / ZoomFrameCount));
            return Measure.Once(() => Frames.Pass(game, 1));
        }),
    ];
}
