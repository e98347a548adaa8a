using Kestrel.Tidewood.Engine.Hosting;
using Raylib_cs;

namespace Kestrel.Tidewood.Desktop;

/// <summary>A picture of the settled game.</summary>
static class Shot
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    /// <summary>The game runs faster than real time, so whatever comes from outside gets the time it needs.</summary>
    public static Action<GameHost> After(double seconds, string file) => host =>
    {
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            host.Loop.WaitForOutsideWork(Patience);
            host.Frame(1 / 60d);
        }
        var image = Raylib.LoadImageFromScreen();
        Raylib.ExportImage(image, file);
        Raylib.UnloadImage(image);
    };
}
