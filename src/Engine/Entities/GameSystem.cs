using System.Reflection;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// Logic over entities. It updates each frame while it is enabled and its required queries match, and costs nothing
/// otherwise. Systems are created after all services and reach them with <see cref="Get{T}"/>.
/// <code>
/// sealed class RotSystem : GameSystem
/// {
///     protected override void OnCreated() => Require&lt;Fruit&gt;();
///
///     protected override void Update(float delta)
///     {
///         foreach (var fruit in World.With&lt;Fruit&gt;().Without&lt;Cooled&gt;()) fruit.Write&lt;Fruit&gt;().Age++;
///     }
/// }
/// </code>
/// </summary>
public abstract class GameSystem
{
    readonly List<Query> required = [];
    readonly RunsInAttribute? order;
    GameSystems? systems;
    long lastTurn;
    bool isOn = true;

    protected GameSystem() => order = GetType().GetCustomAttribute<RunsInAttribute>();

    /// <summary>Whether it may run; other systems may set this too.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            isOn = value;
            Wake?.Invoke();
        }
    }

    public bool IsRunning { get; private set; }

    protected World World => Systems.World;

    protected Stage Stage => Systems.Stage;

    GameSystems Systems => systems
        ?? throw new InvalidOperationException($"Add {GetType().Name} to the systems first.");

    internal SystemGroup Group => order?.Group ?? SystemGroup.Simulation;

    internal Place Place => order?.Place ?? Place.Between;

    /// <summary>Called to schedule the system.</summary>
    internal Action? Wake { get; set; }

    /// <summary>Sleeps while nothing matches the query.</summary>
    protected void Require(Query query)
    {
        required.Add(query);
        query.Members.EmptinessChanged += () => Wake?.Invoke();
    }

    protected void Require<T>() => Require(World.With<T>());

    protected T Get<T>() where T : class => Stage.Tools.Get<T>();

    /// <summary>Sends an event to listeners outside the world, at the end of the frame.</summary>
    protected void Announce<T>(T gameEvent) where T : IGameEvent => Systems.Announce(gameEvent);

    protected virtual void OnCreated() { }

    /// <summary>Before the first update, and before the first after each sleep.</summary>
    protected virtual void OnStarted() { }

    protected virtual void Update(float delta) { }

    /// <summary>Instead of an update, once something required has gone or the system was switched off.</summary>
    protected virtual void OnStopped() { }

    protected virtual void OnDestroyed() { }

    internal void Create(GameSystems owner)
    {
        systems = owner;
        Guard.Run(this, self => self.OnCreated());
    }

    /// <summary>Runs one update. False if the system sleeps from now on.</summary>
    internal bool Run(float delta)
    {
        var isWanted = isOn && required.TrueForAll(query => !query.IsEmpty);
        if (!isWanted && !IsRunning) return false;
        var outer = World.Seen;
        World.Seen = lastTurn;
        if (!isWanted) Stop();
        else
        {
            if (!IsRunning) Guard.Run(this, self => self.OnStarted());
            IsRunning = true;
            Guard.Run(this, delta, (self, passed) => self.Update(passed));
        }
        lastTurn = World.Now++;
        World.Seen = outer;
        return isWanted;
    }

    internal void Destroy()
    {
        isOn = false;
        if (IsRunning) Stop();
        Guard.Run(this, self => self.OnDestroyed());
    }

    void Stop()
    {
        IsRunning = false;
        Guard.Run(this, self => self.OnStopped());
    }
}
