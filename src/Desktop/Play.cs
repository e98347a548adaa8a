using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio.Mixing;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Drawing.Gpu;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Server;
using Raylib_cs;

namespace Kestrel.Tidewood.Desktop;

/// <summary>Opens the window and runs the game in it.</summary>
static class Play
{
    public static int Run(CommandLine options, Folders folders, Task<DesignData> design)
    {
        using var log = new LogFile(Path.Combine(folders.Logs, "game.log"), TimeProvider.System);
        using var logging = Log.To(log.Write);
        var server = options.Server is null ? OwnServer.StartAsync(options, folders, design) : null;
        var window = new DesktopWindow("Tidewood", options.Size.Width, options.Size.Height, smoothEdges: true);
        using var host = new GameHost(window, new GpuTextures(), new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));
        using var speaker = new Speaker(host.Audio.Mixer = new(), RaylibAudio.Open).Start();
        using var painter = new WorldPainter(host.Stage.Tools.Get<Scenery>(), host.Camera);
        using var portraits = new PortraitStudio();
        host.Stage.Tools.Get<Portraits>().Painter = portraits.Paint;
        host.DrawWorld = () =>
        {
            Raylib.ClearBackground(Color.Black);
            painter.Draw((float)host.Loop.Now);
        };
        var game = new TidewoodGame(host, new()
        {
            Gateway = server is null ? Task.FromResult(options.Server!) : AddressOf(server),
            Design = design.Result,
            Settings = new SaveService(Path.Combine(folders.Data, "settings.json")),
            Secrets = new(Path.Combine(folders.Data, "secrets.json")),
            Device = Device.Of(CultureInfo.CurrentCulture, typeof(Play).Assembly),
            Clipboard = new WindowClipboard(),
        });
        if (options.Gallery is not null) host.Gallery.Show(options.Gallery);
        if (options.Shot is null) host.Run();
        else TakeShot(host, options.Shot, options.After);
        return game.ExitCode;
    }

    static async Task<Uri> AddressOf(Task<GameServer> server) => (await server).Address;

    /// <summary>The game runs faster than real time, so whatever comes from outside gets the time it needs.</summary>
    static void TakeShot(GameHost host, string file, double seconds)
    {
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            host.Loop.WaitForOutsideWork(TimeSpan.FromSeconds(5));
            host.Frame(1 / 60d);
        }
        var image = Raylib.LoadImageFromScreen();
        Raylib.ExportImage(image, file);
        Raylib.UnloadImage(image);
    }
}
