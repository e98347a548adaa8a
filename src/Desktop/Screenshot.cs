using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Raylib_cs;

namespace Kestrel.Tidewood.Desktop;

/// <summary>Pictures of the settled game.</summary>
static class Screenshot
{
    const double Step = 1 / 20d, SecondsToSettle = 1.5, LongestWait = 30, LongestCelebration = 6;
    static readonly TimeSpan Timeout = TimeSpan.FromSeconds(5);

    public static Action<GameHost> After(double seconds, string file) => host =>
    {
        RunFor(host, seconds);
        Save(file);
    };

    /// <summary>One picture of each gallery scene whose name begins so.</summary>
    public static Action<GameHost> OfScenes(string prefix, string folder) => host =>
    {
        Directory.CreateDirectory(folder);
        RunUntil(host, () => host.Gallery.IsReady);
        foreach (var name in host.Gallery.Names.Where(name => name.StartsWith(prefix, StringComparison.Ordinal)))
        {
            if (host.Loop.IsQuitting) return;
            var showing = host.Gallery.ShowAsync(name);
            RunUntil(host, () => showing.IsCompleted);
            // A celebration can't be left before all of it has arrived.
            if (showing.IsCompletedSuccessfully
                && showing.Result is { StackingCategory: UiStackingCategory.Dialog } dialog)
                RunUntil(host, () => dialog.ClosesOnBackgroundTap, LongestCelebration);
            RunFor(host, SecondsToSettle);
            Save(Path.Combine(folder, $"{name.Replace('/', '-').Replace(' ', '-')}.png"));
            if (showing.IsCompletedSuccessfully) showing.Result.CompleteWithDefault();
            else Console.Error.WriteLine($"{name} didn't open: {showing.Exception?.InnerException}");
            host.Views.ForceClose(UiStackingCategory.Dialog);
            RunFor(host, .3, drawnFrames: 0);
        }
    };

    /// <summary>Drawing the world takes most of a frame, so only the last frames do.</summary>
    static void RunFor(GameHost host, double seconds, int drawnFrames = 3)
    {
        var drawWorld = host.DrawWorld;
        for (var left = (int)Math.Ceiling(seconds / Step); left > 0; left--)
        {
            host.DrawWorld = left > drawnFrames ? () => { } : drawWorld;
            Frame(host);
        }
        host.DrawWorld = drawWorld;
    }

    static void RunUntil(GameHost host, Func<bool> isDone, double limit = LongestWait)
    {
        for (var frame = 0; frame < limit / Step && !isDone(); frame++) RunFor(host, Step, drawnFrames: 0);
    }

    /// <summary>The game runs faster than real time, so whatever comes from outside gets the time it needs.</summary>
    static void Frame(GameHost host)
    {
        host.Loop.WaitForOutsideWork(Timeout);
        host.Frame(Step);
    }

    static void Save(string file)
    {
        var image = Raylib.LoadImageFromScreen();
        Raylib.ExportImage(image, file);
        Raylib.UnloadImage(image);
    }
}
