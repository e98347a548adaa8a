/*
 * Runs a GameHost on a NoScreen of 1920 by 1080 and gathers error lines from before the host is
 * built until it is disposed, so that Dispose can fail the test for them.
 */
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

/// <summary>The engine without a window, with a player who presses things. A logged error fails the test.</summary>
sealed class TestGame : IDisposable
{
    readonly IDisposable log;
    readonly List<string> errors = [];

    public TestGame()
    {
        log = Log.To(line => { if (line.Level == LogLevel.Error) errors.Add(line.ToString()); });
        Host = new(Screen, new NoTextures(), new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));
        Player = new(Host);
    }

    public NoScreen Screen { get; } = new() { Size = new(1920, 1080) };

    public GameHost Host { get; }

    public VirtualPlayer Player { get; }

    public void Dispose()
    {
        // The host goes first, while the log still listens, so errors from its shutdown count too.
        Host.Dispose();
        log.Dispose();
        Assert.Empty(errors);
    }
}
