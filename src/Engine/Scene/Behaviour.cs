using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Scene;

/// <summary>Has a life cycle: created once, then enabled, started, updated, disabled, and finally destroyed.</summary>
public abstract class Behaviour
{
    [Flags]
    enum LifecycleStages { None = 0, Created = 1, Enabled = 2, Started = 4, Destroyed = 8 }

    LifecycleStages stages;
    CancellationTokenSource? enabled, alive;
    List<IDisposable>? untilDisabled;

    public abstract Stage Stage { get; }

    /// <summary>Whether it is switched on and everything above it is, too.</summary>
    public bool IsEnabled => Is(LifecycleStages.Enabled);

    /// <summary>It is enabled, and in no view that another one hides: its time passes.</summary>
    public bool IsInSight => IsEnabled && !Stage.Loop.StandsStill;

    public bool IsDestroyed => Is(LifecycleStages.Destroyed);

    /// <summary>Cancelled when this is disabled.</summary>
    public CancellationToken UntilDisabled => TokenOf(ref enabled, IsEnabled);

    /// <summary>Cancelled when this is destroyed.</summary>
    public CancellationToken UntilDestroyed => TokenOf(ref alive, !IsDestroyed);

    internal bool IsStarted => Is(LifecycleStages.Started);

    /// <summary>Before the first enabling: services are available, sibling components may not be.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Once, before the first update: sibling components are available too.</summary>
    protected virtual void OnStarted() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    protected T Get<T>() where T : class => Stage.Tools.Get<T>();

    /// <summary>Shows a value: calls at once, then on each change, until this is disabled.</summary>
    protected void Watch<T>(IValue<T> value, Action<T> show) => UntilOff(value.Watch(show));

    protected void Listen<T>(Action<T> listener) where T : IGameEvent =>
        UntilOff(Stage.Events.AddListener(listener));

    /// <summary>Disposes <paramref name="subscription"/> when this is disabled.</summary>
    protected virtual void UntilOff(IDisposable subscription) => (untilDisabled ??= []).Add(subscription);

    /// <summary>Starts fire-and-forget work; failures are logged.</summary>
    protected static void InBackground(Func<Task> work) => Guard.InBackground(work);

    internal void Enable()
    {
        if ((stages & (LifecycleStages.Enabled | LifecycleStages.Destroyed)) != 0) return;
        if (!Is(LifecycleStages.Created))
        {
            stages |= LifecycleStages.Created;
            Guard.Run(this, self => self.OnCreated());
        }
        stages |= LifecycleStages.Enabled;
        Guard.Run(this, self => self.OnEnabled());
        if (!IsStarted || this is IUpdated) Stage.Frames.Add(this);
    }

    internal void Start()
    {
        if (IsStarted || !IsEnabled) return;
        stages |= LifecycleStages.Started;
        Guard.Run(this, self => self.OnStarted());
    }

    internal void Disable()
    {
        if (!IsEnabled) return;
        stages &= ~LifecycleStages.Enabled;
        Cancel(ref enabled);
        if (untilDisabled is { } subscriptions)
        {
            untilDisabled = null;
            foreach (var subscription in subscriptions) Guard.Run(subscription, ended => ended.Dispose());
        }
        Guard.Run(this, self => self.OnDisabled());
    }

    internal void End()
    {
        if (IsDestroyed) return;
        Disable();
        stages |= LifecycleStages.Destroyed;
        Cancel(ref alive);
        if (Is(LifecycleStages.Created)) Guard.Run(this, self => self.OnDestroyed());
    }

    bool Is(LifecycleStages stage) => (stages & stage) != 0;

    static CancellationToken TokenOf(ref CancellationTokenSource? source, bool lives) =>
        lives ? (source ??= new()).Token : new(true);

    static void Cancel(ref CancellationTokenSource? source)
    {
        var cancelled = source;
        source = null;
        cancelled?.Cancel();
    }
}

/// <summary>Called each frame while enabled, unless another view hides its own.</summary>
public interface IUpdated
{
    void Update(float delta);
}
