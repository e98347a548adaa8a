/*
 * Starts a game at level 17 and times a frame at rest at each level of graphics quality. Three
 * rounds go through the levels in turn, and the smallest of a level's three results counts, so one
 * disturbed round does no harm. The memory figure comes last, with the usual quality back in
 * place.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Drawing.Gpu;
using Kestrel.Tidewood.Engine.Hosting;

namespace Kestrel.Tidewood.Desktop.Bench;

/// <summary>Frames of a player who has everything open and is in a guild, at each level of the graphics.</summary>
static class GrownFrames
{
    const int Level = 17, Rounds = 3;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("tidewood").FullName;
        var design = DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content"))
            .StartingAt(Level, "en").WithoutAutomaticQuests();
        Play.Run(Frames.Options, new(folder), Task.FromResult(design), game =>
        {
            Frames.Settle(game);
            Figures.Title($"Level {Level}, in a guild");
            CompareQualities(game);
            Frames.PrintMemory(game);
        });
        Directory.Delete(folder, recursive: true);
    }

    static void CompareQualities(GameHost game)
    {
        var painter = game.Stage.Tools.Get<WorldPainter>();
        var usual = painter.Quality;
        // The arrays force the measuring to happen here, before the usual quality is put back.
        var rounds = Enumerable.Range(0, Rounds).Select(_ => Quality.Levels.Select(FrameAt).ToArray()).ToArray();
        painter.Quality = usual;
        Frames.Pass(game, Frames.RestFrames);

        // The names pair with Quality.Levels by index, so their number and order must match.
        string[] names = ["lowest", "middle", "best"];
        foreach (var (level, name) in names.Index())
            Figures.Print($"a frame with the {name} graphics", rounds.Min(round => round[level]), "ms");

        double FrameAt(Quality quality)
        {
            painter.Quality = quality;
            return Frames.AtRest(game);
        }
    }
}
