using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Start;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Server;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>
/// The whole game without a window, playing against the real server, both on virtual time. Whatever is logged as an
/// error fails the test. Tests are plain methods: an await would wait for a frame that nobody runs.
/// </summary>
sealed class TestIsland : IDisposable
{
    const string StartOfTokens = "eyJ";

    static readonly Lazy<DesignData> Shipped =
        new(() => DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content")));

    static readonly Lazy<DesignData> Quiet = new(() => Shipped.Value.WithoutAutomaticQuests());

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tidewood");
    readonly Circumstances circumstances = Circumstances.Current;
    readonly IDisposable log, culture;
    readonly double frame;
    readonly bool isGuest, isDrawn;
    GameHost host = null!;
    SynchronizationContext? thread;

    /// <param name="keepsWorld">Whether the server finds its world again after a restart.</param>
    /// <param name="connects">Whether to begin with the player on the island, instead of with the first frame.</param>
    /// <param name="sample">The level of a grown island to begin with.</param>
    /// <param name="oldWorld">Whether to continue the level-3 island that was saved by the first release.</param>
    /// <param name="configure">Changes what the game is started with.</param>
    /// <param name="design">In place of the shipped one.</param>
    /// <param name="calendar">Whether events come by themselves, beginning with the calendar's first day.</param>
    /// <param name="neighbours">Whether the world has its simulated people and their guilds.</param>
    /// <param name="guestOf">A game whose server and design this one shares. Each runs only while it is played.</param>
    /// <param name="isAbroad">Whether it comes from another computer, and has to encrypt.</param>
    /// <param name="frame">Seconds from one picture to the next. By default it varies with the test.</param>
    /// <param name="isDrawn">Whether the interface is painted, though nobody sees it.</param>
    public TestIsland(
        bool keepsWorld = false, bool connects = true, int? sample = null, bool oldWorld = false,
        Func<GameOptions, GameOptions>? configure = null, DesignData? design = null, bool calendar = false,
        bool neighbours = false, TestIsland? guestOf = null, bool isAbroad = false, double? frame = null,
        bool isDrawn = false)
    {
        if (oldWorld) CopyOldWorld();
        isGuest = guestOf is not null;
        design ??= guestOf?.Options.Design;
        design ??= sample is { } level ? Design.StartingAt(level) : Design;
        culture = circumstances.UseCulture();
        log = Log.To(line =>
        {
            Lines.Enqueue(line.ToString());
            if (line.Level == LogLevel.Error) Errors.Enqueue(line.ToString());
        });
        var certificate = isAbroad ? ServerCertificate.OfWorld(WorldFolder) : null;
        Server = guestOf?.Server ?? new(
            design, keepsWorld || oldWorld ? WorldFolder : null, calendar, neighbours, Errors.Enqueue, certificate);
        if (!isGuest) Server.Start();
        Wire = new(() => Server.Address);
        this.isDrawn = isDrawn;
        this.frame = frame ?? 1 / circumstances.FramesPerSecond;
        CreateHost();
        Options = new()
        {
            Gateway = Task.FromResult(certificate is null
                ? new ServerAddress(Wire.Address) { OwnersId = isGuest ? $"{Guid.NewGuid()}" : Server.OwnersId }
                : new(new($"https://{Wire.Address.Authority}")) { Fingerprint = certificate.Fingerprint }),
            Design = design,
            Settings = new SaveService(Path.Combine(folder.FullName, "settings.json")),
            Secrets = new(SecretsFile),
            Folders = new(folder.FullName),
            Device = new("en", "GB", new(1, 2, 3)),
            Clock = Server.Time,
            LoadingScreenHideDelay = 0,
        };
        Options.Settings.Set(SaveKeys.SettingInterfaceSize, circumstances.InterfaceSize);
        _ = new TidewoodGame(host, Options = configure?.Invoke(Options) ?? Options);
        if (connects) Connect();
    }

    /// <summary>As the game ships it, but no quest interrupts the test with a conversation.</summary>
    public static DesignData Design => Quiet.Value;

    /// <summary>Exactly as the game ships it.</summary>
    public static DesignData DesignWithStory => Shipped.Value;

    string WorldFolder => Path.Combine(folder.FullName, "world");

    string SecretsFile => Path.Combine(folder.FullName, "secrets.json");

    public GameOptions Options { get; private set; }

    public VirtualPlayer Player { get; private set; }

    public TestServer Server { get; }

    public TestWire Wire { get; }

    public GameLoop Loop => host.Loop;

    /// <summary>What the interface has painted.</summary>
    public PictureCache Pictures => host.Pictures;

    public IEventsDispatcher Events => host.Stage.Events;

    /// <summary>What went wrong so far. A test that provokes errors takes them out.</summary>
    public ConcurrentQueue<string> Errors { get; } = [];

    /// <summary>All that was logged.</summary>
    public ConcurrentQueue<string> Lines { get; } = [];

    public T Get<T>() where T : class => host.Stage.Tools.Get<T>();

    public void Connect() => Player.Until(() => Get<INetworkService>().IsConnected.Current, what: "the connection");

    /// <summary>The game is gone from one moment to the next, and is started again.</summary>
    public void RestartGame()
    {
        host.Dispose();
        CreateHost();
        Options = Options with
        {
            Settings = new SaveService(Path.Combine(folder.FullName, "settings.json")), Secrets = new(SecretsFile),
        };
        _ = new TidewoodGame(host, Options);
        Connect();
    }

    /// <summary>Begins something that goes on while the test plays.</summary>
    public Task<T> Start<T>(Func<Task<T>> work)
    {
        var started = new TaskCompletionSource<Task<T>>();
        host.Loop.Post(() => started.SetResult(work()));
        return started.Task.Unwrap();
    }

    /// <summary>Begins something in one of the game's frames, and plays until it is done.</summary>
    public void Run(Func<Task> work) => Finish(Start(async () =>
    {
        await work();
        return true;
    }));

    public T Finish<T>(Task<T> started)
    {
        Player.Until(() => started.IsCompleted, what: "what was started");
        return started.GetAwaiter().GetResult();
    }

    /// <summary>Sends any command, those of developers too, and runs the game until it is answered.</summary>
    public TResponse Ask<TResponse>(IRequest<TResponse> request) where TResponse : IMessage<TResponse>, new()
    {
        SynchronizationContext.SetSynchronizationContext(thread); // Another game may have run last.
        var answer = Get<INetworkService>().SendNetworkMessageAsync(request);
        Finish(answer);
        return answer.Result;
    }

    /// <summary>Runs the game until something that it does is done.</summary>
    public void Finish(Task work)
    {
        Player.Until(() => work.IsCompleted, what: "that work");
        work.GetAwaiter().GetResult();
    }

    /// <summary>The server does what it is asked, and the connection breaks before its answer arrives.</summary>
    public void LoseAnswer(Action ask)
    {
        Wire.IsSilent = true;
        Player.WaitsForOutsideWork = false;
        ask();
        Player.Until(Wire.HoldsAnswer, what: "the server's answer");
        Wire.Cut();
        Wire.IsSilent = false;
        Player.Until(() => !Get<INetworkService>().IsConnected.Current, what: "the lost connection");
        Player.WaitsForOutsideWork = true;
        Connect();
    }

    /// <summary>Looks at something in the world, and clicks it.</summary>
    public void LookAndTap(Entity entity)
    {
        var place = entity.Get<WorldPosition>().Value;
        Get<IGameCamera>().Place(place with { Y = 0 });
        Player.RunFor(1);
        Player.ClickAt(Get<WorldCamera>().ToWindow(place with { Y = .4f }).Point);
        Player.RunFor(.6);
    }

    /// <summary>A resource by the name that designers gave it.</summary>
    public static ItemParam Item(string name, long amount) => new()
    {
        BalancingId = Design.Resources[name].Item.Id,
        InventoryGroupId = Design.Resources[name].Item.Group.Value,
        Amount = amount,
    };

    /// <summary>What the server says the player has of a resource.</summary>
    public long Amount(string name) => Ask(new InventoryInfoRequest()).Item
        .Where(item => item.Equals(Item(name, item.Amount))).Sum(item => item.Amount);

    public void Dispose()
    {
        host.Dispose();
        Wire.Dispose();
        if (!isGuest) Server.Dispose();
        log.Dispose();
        culture.Dispose();
        var secrets = ReadSecrets();
        folder.Delete(recursive: true);
        Assert.True(Errors.IsEmpty, string.Join('\n', Errors));
        Assert.DoesNotContain(Lines, line => secrets.Exists(line.Contains) || line.Contains(StartOfTokens));
    }

    [MemberNotNull(nameof(Player))]
    void CreateHost()
    {
        var assets = new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets"));
        host = new(new NoScreen { Size = circumstances.Window, IsDrawn = isDrawn }, new NoTextures(), assets);
        thread = SynchronizationContext.Current;
        Player = new(host) { Ticked = Server.Advance, Frame = frame };
    }

    void CopyOldWorld()
    {
        var saved = Path.Combine(AppContext.BaseDirectory, "OldWorld");
        Directory.CreateDirectory(WorldFolder);
        File.Copy(Path.Combine(saved, "world.db"), Path.Combine(WorldFolder, "world.db"));
        File.Copy(Path.Combine(saved, "secrets.json"), SecretsFile);
    }

    /// <summary>Tokens and the device's id: whoever knows them is the player.</summary>
    List<string> ReadSecrets() => !File.Exists(SecretsFile)
        ? []
        : [.. JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(SecretsFile))!.Values];
}
