using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Window;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Data;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.SeasonPass;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Services;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests;

/// <summary>
/// A game without a window whose server says what the test wants: for what a real one hardly ever does. It has what the
/// player owns, and the features that the test adds.
/// </summary>
sealed class ScriptedGame : IDisposable
{
    readonly IDisposable log;
    readonly GameHost host;
    readonly GameSetup setup;

    public ScriptedGame(params IFeature[] features) : this(TestIsland.Design, features) { }

    public ScriptedGame(DesignData design, params IFeature[] features)
    {
        log = Log.To(line => { if (line.Level == LogLevel.Error) Errors.Add(line.ToString()); });
        var assets = new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets"));
        host = new(new NoScreen { Size = new(1920, 1080) }, new NoTextures(), assets);
        Player = new(host);
        setup = new(host.Stage, new()
        {
            Design = design,
            Gateway = Task.FromCanceled<ServerAddress>(new(true)),
            Settings = new SaveService(""),
            Secrets = new(""),
            Device = new("en", "GB", new(1, 2, 3)),
        });
        Server = setup.Service(new ScriptedServer(setup));
        // Its controls would need the features that they belong to.
        if (!features.Any(feature => feature is HudFeature)) setup.Service(new Hud());
        IFeature[] all =
        [
            new CoreFeature(), new ApplicationFeature(), new TimeFeature(), new KeyValuesFeature(),
            new ServicesFeature(),
            new LocalizationFeature(), new EffectsFeature(), new TooltipsFeature(), new DisplaysFeature(),
            new PelletsFeature(), new DataFeature(), new EnergyFeature(), new ProgressionFeature(),
            new EventFeature(), new QuestFeature(), new ShopFeature(), new GuildFeature(), new TutorialFeature(),
            new TrackingFeature(), new UiElementsFeature(), new DialogsFeature(), .. features,
        ];
        foreach (var feature in all) feature.AddTo(setup);
        // The quests ask the season and the cruise ship, whose whole features would need an inbox and a world.
        setup.Service(new SeasonPassQuestsImpl(setup.Service(new SeasonTasks()), setup.Service(new SeasonRewards())));
        setup.Service(new CruiseShipService());
        setup.Service(new CruiseShipQuestsImpl());
        setup.Complete();
    }

    /// <summary>What was logged as an error. A test that provokes one takes it out.</summary>
    public List<string> Errors { get; } = [];

    public ScriptedServer Server { get; }

    public VirtualPlayer Player { get; }

    public T Get<T>() where T : class => host.Stage.Tools.Get<T>();

    /// <summary>Lets an answer come in, whoever asked for it.</summary>
    public void Receive(IMessage answer) => setup.Receive(answer);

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
    public Func<IMessage, IMessage> Answer { get; set; } =
        request => throw new InvalidOperationException($"Unexpected {request}");

    /// <summary>Features open by themselves with the level; most tests needn't hear of that.</summary>
    public bool UnlocksFeatures { get; set; } = true;

    /// <summary>Until it completes, nothing is answered.</summary>
    public Task Delay { get; set; } = Task.CompletedTask;

    public IValue<bool> IsConnected { get; } = new Value<bool>(true);

    public bool IsFirstConnectionDone => true;

    public double LongestWait(double since) => 0;

    public IValue<long> PlayerId { get; } = new Value<long>(1);

    public async Task<TResponse> SendNetworkMessageAsync<TResponse>(IRequest<TResponse> request, bool isShared = false)
        where TResponse : IMessage<TResponse>, new()
    {
        if (request is ServerTimeRequest) return new(); // The clock asks by itself.
        if (UnlocksFeatures && request is UnlockFeatureRequest unlock)
            return (TResponse)(IMessage)new UnlockFeatureResponse { FeatureId = unlock.FeatureId };
        Requests.Add(request);
        await Delay;
        var answer = (TResponse)Answer(request);
        setup.Receive(answer);
        return answer;
    }

    public Task<TResponse> AskAcrossReconnectsAsync<TResponse>(IRequest<TResponse> request)
        where TResponse : IMessage<TResponse>, new() => SendNetworkMessageAsync(request);
}
