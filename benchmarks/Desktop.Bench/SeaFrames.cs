/*
 * Compares a frame among the fish with one over the village, in a game that starts at level 12.
 * Each of seven rounds measures both places one after the other and keeps only their ratio, so a
 * slow spell of the machine weighs on both. Compare leaves the camera at the shoal with the rod
 * in, and 150 frames pass there before memory is measured.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Desktop.Bench;

/// <summary>Frames of a grown world: over the village, and among the fish with the rod out.</summary>
static class SeaFrames
{
    const int Level = 12, Rounds = 7;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("tidewood").FullName;
        var design = DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content")).StartingAt(Level);
        Play.Run(Frames.Options, new(folder), Task.FromResult(design), game =>
        {
            Frames.Settle(game);
            Figures.Title("Fishing");
            Compare(game);
            Frames.Pass(game, 5 * Frames.RestFrames);
            Frames.PrintMemory(game);
        });
        Directory.Delete(folder, recursive: true);
    }

    static void Compare(GameHost game)
    {
        var camera = game.Stage.Tools.Get<IGameCamera>();
        var fishing = game.Stage.Tools.Get<IFishingService>();
        var (village, zoom) = (camera.Position, camera.Zoom);
        var world = camera.ViewPoint.World;
        // At least one fish must exist by now, or this throws; settling the game first gives it
        // time.
        var shoal = world.With<FishTag>().First!.Value.Place;
        world.FishingShip.Set(new WorldPosition(shoal));

        List<double> ratios = [];
        for (var round = 0; round < Rounds; round++)
        {
            camera.Place(village, zoom);
            var onIsland = Frames.AtRest(game);
            camera.Place(shoal);
            fishing.StartCasting();
            // AtRest lets 30 frames pass before it times any, so the cast and the camera's jump
            // are not in the samples.
            ratios.Add(Frames.AtRest(game) / onIsland);
            fishing.StopFishing();
        }
        Figures.Print("a frame at sea against one on the island", Measure.Median(ratios), "×", atMost: 1.2);
    }
}
