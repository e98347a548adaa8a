using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>The whole game without a window, playing against the real server, both on virtual time.</summary>
sealed class TestIsland : IDisposable
{
    static readonly Lazy<DesignData> Design = new(() => DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content")));

    readonly List<string> errors = [];
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tidewood");
    readonly IDisposable log;
    readonly GameHost host;

    public TestIsland()
    {
        log = Log.To(line => { if (line.Level == LogLevel.Error) errors.Add(line.ToString()); });
        Server = new(Design.Value, errors.Add);
        var screen = new NoScreen { Size = new(1920, 1080) };
        host = new(screen, new NoTextures(), new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));
        Player = new(host, screen) { Ticked = Server.Advance };
        _ = new TidewoodGame(host, new()
        {
            Gateway = Task.FromResult(Server.Address),
            Design = Design.Value,
            Settings = new SaveService(Path.Combine(folder.FullName, "settings.json")),
            Secrets = new(Path.Combine(folder.FullName, "secrets.json")),
            Device = new("en", "GB", new(1, 2, 3)),
            Clock = Server.Time,
        });
        Player.Until(() => Get<INetworkService>().IsConnected.Current, what: "the connection");
    }

    public TestServer Server { get; }

    public VirtualPlayer Player { get; }

    public T Get<T>() where T : class => host.Stage.Tools.Get<T>();

    public void Dispose()
    {
        host.Dispose();
        Server.Dispose();
        log.Dispose();
        folder.Delete(recursive: true);
        Assert.Empty(errors);
    }
}
