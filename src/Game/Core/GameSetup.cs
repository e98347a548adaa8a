using Google.Protobuf;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>Collects what the features plug into the game, before it starts.</summary>
public sealed class GameSetup(Stage stage, GameOptions options)
{
    readonly List<GameService> services = [];
    readonly List<Action<GameSystems>> systems = [];
    readonly List<(GameStateStep Step, Func<PlayerGameStateResponse, Task> Apply)> gameState = [];
    readonly Dictionary<CommandCode, Action<IMessage>> pushes = [];
    readonly List<object> contributions = [];
    readonly List<Action> completions = [];
    readonly List<Predicate<IMessage>> stalePushes = [];
    readonly List<Action<IMessage>> received = [];
    readonly List<StartStep> starts = [], connects = [];

    public Stage Stage => stage;

    public GameOptions Options => options;

    /// <summary>In the order in which they run at start-up, once.</summary>
    internal IReadOnlyList<StartStep> Starts => starts;

    /// <summary>In the order in which they run after each login, once the player's state is applied.</summary>
    internal IReadOnlyList<StartStep> Connects => connects;

    internal IReadOnlyDictionary<CommandCode, Action<IMessage>> Pushes => pushes;

    internal IEnumerable<(GameStateStep Step, Func<PlayerGameStateResponse, Task> Apply)> GameStateSteps =>
        gameState.OrderBy(step => step.Step);

    /// <summary>A tool of the engine, or a service. All services are there once the features have been added.</summary>
    public T Get<T>() where T : class => stage.Tools.Get<T>();

    /// <summary>Lets others find the service by any interface it implements.</summary>
    public T Service<T>(T service) where T : class
    {
        stage.Tools.AddTool(service);
        if (service is GameService known)
        {
            known.Join(stage);
            services.Add(known);
        }
        return service;
    }

    /// <summary>Takes over a share of the player's state, after each login.</summary>
    public void GameState(GameStateStep step, Action<PlayerGameStateResponse> apply) =>
        GameState(step, state =>
        {
            apply(state);
            return Task.CompletedTask;
        });

    public void GameState(GameStateStep step, Func<PlayerGameStateResponse, Task> apply) =>
        gameState.Add((step, apply));

    /// <summary>Hears of what the server sends unasked. Any number of features may listen.</summary>
    public void Push<TMessage>(Action<TMessage> apply) where TMessage : class, IPush
    {
        var code = Commands.Of<TMessage>().Code;
        pushes[code] = pushes.GetValueOrDefault(code) + (message => Guard.Run((TMessage)message, apply));
    }

    /// <summary>Pushes that come too late to be true. Nobody hears of them, and nothing is taken out of them.</summary>
    public void IgnorePushes(Predicate<IMessage> isStale) => stalePushes.Add(isStale);

    /// <summary>Hears of an event for as long as the game runs.</summary>
    public void Listen<TEvent>(Action<TEvent> listener) where TEvent : IGameEvent => stage.Events.AddListener(listener);

    /// <summary>
    /// Takes over a share of every such answer or push, before whoever asked goes on. IMessage means all.
    /// </summary>
    public void Received<TMessage>(Action<TMessage> apply) where TMessage : class, IMessage => received.Add(message =>
    {
        if (message is TMessage known) apply(known);
    });

    /// <summary>A rule of the island's world.</summary>
    public void System<T>() where T : GameSystem, new() => systems.Add(all => all.Add<T>());

    /// <summary>Shows a widget or dialog alone, with sample data: ./play --gallery NAME.</summary>
    public void Scene(string name, Func<UiNode> create) => Get<Gallery>().Add(name, create);

    /// <summary>
    /// A scene that sets up state first. The gallery has a sample world that takes developer commands.
    /// </summary>
    public void Scene(string name, Func<Task<UiNode>> createAsync) => Get<Gallery>().Add(name, createAsync);

    /// <summary>Work to finish before the game is playable. Its name shows on the loading screen.</summary>
    public void AtStart(string name, Func<Task> run) => AtStart(new(name, run));

    /// <summary>Returns the step as the client funnel names it.</summary>
    public StartStep AtStart(StartStep step)
    {
        starts.Add(step.Numbered("Start", starts.Count));
        return starts[^1];
    }

    /// <summary>Asks the server for what the player's state doesn't hold, after each login.</summary>
    public void AtLogin(string name, Func<Task> run) => connects.Add(new(name, run));

    /// <summary>
    /// Hands something to the feature that collects its kind. That feature offers a named extension method for it,
    /// such as <c>game.Hud(…)</c>, and reads <see cref="All{T}"/> when the setup is complete.
    /// </summary>
    public void Add<T>(T contribution) where T : class => contributions.Add(contribution);

    /// <summary>What the features have added of a kind, in their order.</summary>
    public IEnumerable<T> All<T>() => contributions.OfType<T>();

    /// <summary>Runs once all features are added and all services initialised, before the first frame.</summary>
    public void WhenComplete(Action run) => completions.Add(run);

    internal void Receive(IMessage message)
    {
        foreach (var apply in received) Guard.Run(apply, call => call(message));
    }

    internal void ReceivePush(CommandCode code, IMessage message)
    {
        if (stalePushes.Exists(isStale => isStale(message))) return;
        Receive(message);
        pushes[code](message);
    }

    /// <summary>Everything is registered: now the services get to know each other, and the world its rules.</summary>
    internal void Complete()
    {
        foreach (var service in services) service.Initialize(stage);
        var world = stage.Tools.Get<GameSystems>();
        world.AddShared();
        foreach (var add in systems) add(world);
        foreach (var run in completions) run();
    }
}
