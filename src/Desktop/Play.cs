/*
 * Sets up a window, pictures, sound and painters around one GameHost, lets the caller's run drive
 * the frames, and gives back an exit code. The host is ready before the design data is waited for,
 * so a content error still has a window to be shown in. Otherwise a TidewoodGame is built on the
 * host, and its ExitCode becomes the result. What is declared with using is disposed in reverse
 * order, so the embedded server, if there is one, outlives the host and the speaker.
 */
using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Audio.Mixing;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Drawing.Gpu;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Start;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Raylib_cs;

namespace Kestrel.Tidewood.Desktop;

/// <summary>Puts the game together in a window of its own.</summary>
static class Play
{
    static readonly Setting<WindowPlacement?> LastPlacement = new("WINDOW_PLACEMENT", null);

    /// <summary>
    /// LC_ALL overrides LC_TIME, as is usual on POSIX systems, but an empty value counts as not
    /// set: LC_ALL="" with LC_TIME="de_DE.UTF-8" gives "de_DE.UTF-8". Null if LC_TIME is missing
    /// too.
    /// </summary>
    static string? DateLocale => Environment.GetEnvironmentVariable("LC_ALL") is { Length: > 0 } all
        ? all
        : Environment.GetEnvironmentVariable("LC_TIME");

    /// <param name="run">Runs the frames, until the game shall end.</param>
    /// <param name="clock">Of the game and its own server; usually this machine's.</param>
    public static int Run(
        CommandLine options, Folders folders, Task<DesignData> design, Action<GameHost> run, TimeProvider? clock = null)
    {
        var secrets = new Secrets(Path.Combine(folders.Data, "secrets.json"));
        using var server = options.Server is null
            ? new EmbeddedServer(options, folders, design, clock: clock)
            : null;
        var settings = new SaveService(Path.Combine(folders.Data, "settings.json"));
        var placement = options.Size is var (width, height) ? new(width, height) : settings.Get(LastPlacement);
        var window = new DesktopWindow("Tidewood", placement);
        var assets = new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets"));
        using (var icon = assets.Open(Images.IconPath("island"))) window.SetIcon(icon);
        using var host = new GameHost(window, new GpuTextures(), assets);
        host.Stage.Tools.AddTool(new Random()); // Without one, as in tests, every run draws the same numbers.
        // Signals arrive on another thread, so the quitting is posted to the loop instead of done
        // on the spot.
        using var signals = new ShutdownSignals(() => host.Loop.Post(host.Loop.Quit));
        using var speaker = new AudioOutput(host.Audio.Mixer = new(), SoundDevice.Open).Start();
        using var painter = host.Stage.Tools.AddTool(new WorldPainter(host.Stage.Tools.Get<Scenery>(), host.Camera));
        using var portraits = new PortraitRenderer();
        host.Stage.Tools.Get<Portraits>().Painter = portraits.Paint;
        host.DrawWorld = () =>
        {
            Raylib.ClearBackground(Color.Black);
            painter.Draw((float)host.Loop.Now);
        };
        // Blocks until the data is loaded, so design.Result below has no wait left. A failure of
        // another kind gives no error here and is thrown by that Result.
        if (ContentErrorOf(design) is { } error)
        {
            // Started before run, which blocks until the loop ends; closing the dialog ends it.
            // This path returns without storing placement or settings.
            Guard.InBackground(() => ShowErrorAsync(host, error));
            run(host);
            return 1;
        }
        var game = new TidewoodGame(host, new()
        {
            Gateway = server?.Address ?? Task.FromResult(options.Server!),
            Design = design.Result,
            Settings = settings,
            Secrets = secrets,
            World = server,
            OwnServer = options.OwnServer,
            Device = Device.Of(CultureInfo.CurrentCulture, typeof(Play).Assembly, DateLocale),
            Folders = folders,
            AsksForConsent = options.AsksForConsent,
            IsPrivate = options.IsPrivate,
            PromotesOffers = options.PromotesOffers,
            HasTutorial = options.HasTutorial,
            Clock = clock ?? TimeProvider.System,
            Notifications = DesktopNotifications.Find(),
            LaunchLink = options.Link,
            IsForDevelopers = options.HasConsole,
            CanRestart = true,
        });
        Guard.InBackground(() => new LinkPipe(folders.Data).ListenAsync(host.Loop, host.Stage.Events));
        host.Stage.Events.AddListener<SecondStartEvent>(_ => window.BringToFront());
        host.Stage.Events.AddListener<DesktopNotificationOpenedEvent>(_ => window.BringToFront());
        if (options.Scale is { } scale) host.Ui.PlayersFactor = scale;
        if (options.Language is { } language) game.SetLanguage(language);
        // With Shots set, Screenshot.OfScenes opens the scenes itself and takes Gallery as a name
        // prefix, so nothing is opened here.
        if (options is { Gallery: { } scene, Shots: null }) Guard.InBackground(() => host.Gallery.ShowAsync(scene));
        run(host);
        // A size asked for on the command line is for this run alone and must not replace the
        // remembered placement.
        if (options.Size is null) settings.Set(LastPlacement, window.Placement);
        settings.Save();
        return game.ExitCode;
    }

    static ContentException? ContentErrorOf(Task<DesignData> design)
    {
        // WaitAny waits without throwing when the task fails, unlike Wait, so the exception can be
        // looked at.
        Task.WaitAny(design);
        return design.Exception?.InnerException as ContentException;
    }

    /// <summary>A game started from the desktop has no console.</summary>
    static async Task ShowErrorAsync(GameHost host, ContentException error)
    {
        var dialog = host.Ui[UiStackingCategory.Connection].Add(new FallbackMessageDialog());
        await dialog.ShowAsync("Tidewood can't start", error.Message, "Quit");
        host.Loop.Quit();
    }
}
