using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>A game without a window whose server says what the test wants: for what a real one hardly ever does.</summary>
sealed class ScriptedGame : IDisposable
{
    readonly IDisposable log;
    readonly GameHost host;
    readonly GameSetup setup;

    public ScriptedGame(params IFeature[] features)
    {
        log = Log.To(line => { if (line.Level == LogLevel.Error) Errors.Add(line.ToString()); });
        var screen = new NoScreen { Size = new(1920, 1080) };
        host = new(screen, new NoTextures(), new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));
        Player = new(host, screen);
        setup = new(host.Stage, new()
        {
            Design = TestIsland.Design,
            Gateway = Task.FromCanceled<Uri>(new(true)),
            Settings = new SaveService(""),
            Secrets = new(""),
            Device = new("en", "GB", new(1, 2, 3)),
        });
        Server = setup.Service(new ScriptedServer(setup));
        foreach (var feature in features) feature.AddTo(setup);
        setup.Complete();
    }

    /// <summary>What was logged as an error. A test that provokes one takes it out.</summary>
    public List<string> Errors { get; } = [];

    public ScriptedServer Server { get; }

    public VirtualPlayer Player { get; }

    public T Get<T>() where T : class => host.Stage.Tools.Get<T>();

    /// <summary>Lets the player log in, or back in.</summary>
    public void Enter(PlayerGameStateResponse state)
    {
        foreach (var (_, apply) in setup.GameStateSteps) apply(state).GetAwaiter().GetResult();
    }

    public void Dispose()
    {
        host.Dispose();
        log.Dispose();
        Assert.Empty(Errors);
    }
}

sealed class ScriptedServer(GameSetup setup) : INetworkService, ILoginService
{
    /// <summary>What has been asked, in order.</summary>
    public List<IMessage> Requests { get; } = [];

    /// <summary>May throw a refusal.</summary>
    public Func<IMessage, IMessage> Answer { get; set; } = request => throw new InvalidOperationException($"Unexpected {request}");

    /// <summary>Until it completes, nothing is answered.</summary>
    public Task Delay { get; set; } = Task.CompletedTask;

    public IValue<bool> IsConnected { get; } = new Value<bool>(true);

    public IValue<long> PlayerId { get; } = new Value<long>(1);

    public async Task<TResponse> Send<TResponse>(IRequest<TResponse> request, bool isShared = false)
        where TResponse : IMessage<TResponse>, new()
    {
        Requests.Add(request);
        await Delay;
        var answer = (TResponse)Answer(request);
        setup.Receive(answer);
        return answer;
    }
}
