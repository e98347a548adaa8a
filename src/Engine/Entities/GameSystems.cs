using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// All systems of a world. They run group by group; inside a group in order of registration, unless they say otherwise.
/// </summary>
public sealed class GameSystems
{
    readonly Stage stage;
    readonly Schedule[] groups = [.. Enum.GetValues<SystemGroup>().Select(_ => new Schedule())];
    readonly List<GameSystem> all = [];
    List<Action> events = [], sent = [];

    public GameSystems(Stage stage)
    {
        this.stage = stage;
        stage.Tools.AddTool(World);
        stage.Tools.AddTool(this);
    }

    public World World { get; } = new();

    internal Stage Stage => stage;

    public T Add<T>(T system) where T : GameSystem
    {
        all.Add(system);
        system.Create(this);
        groups[(int)system.Group].Add(system);
        return system;
    }

    public T Add<T>() where T : GameSystem, new() => Add(new T());

    public T? Find<T>() where T : class => all.OfType<T>().FirstOrDefault();

    public void Remove(GameSystem system)
    {
        if (!all.Remove(system)) return;
        groups[(int)system.Group].Remove(system);
        system.Destroy();
    }

    /// <summary>One frame of the world.</summary>
    public void Update(float delta)
    {
        for (var group = SystemGroup.Input; group <= SystemGroup.Events; group++) Update(group, delta);
    }

    /// <summary>
    /// One group alone, out of turn: with no time passed, <see cref="SystemGroup.Views"/> shows at once what has
    /// changed.
    /// </summary>
    public void Update(SystemGroup group, float delta)
    {
        groups[(int)group].Run(delta);
        if (group == SystemGroup.Events) SendEvents();
        RecordedAfter(group)?.Play();
    }

    /// <summary>Queues an event for listeners outside the world; it is sent at the end of the frame.</summary>
    public void Announce<T>(T gameEvent) where T : IGameEvent => events.Add(() => stage.Events.SendEvent(gameEvent));

    public void Destroy()
    {
        foreach (var system in Enumerable.Reverse(all).ToArray()) Remove(system);
    }

    /// <summary>Events that listeners queue themselves wait for the next frame.</summary>
    void SendEvents()
    {
        if (events.Count == 0) return;
        (events, sent) = (sent, events);
        foreach (var send in sent) send();
        sent.Clear();
    }

    RecordedChanges? RecordedAfter(SystemGroup group) => group switch
    {
        SystemGroup.Input => World.BeginSimulation,
        SystemGroup.Movement => World.EndSimulation,
        SystemGroup.Events => World.BeginPresentation,
        _ => null,
    };
}
