using Kestrel.Tidewood.Engine.Commons.Logging;

namespace Kestrel.Tidewood.Engine.Commons.Modules;

/// <summary>Delayed calls for code that has no place in the scene. Destroying it cancels them.</summary>
public sealed class RoutineHelper : Singleton<RoutineHelper>
{
    /// <param name="delay">In seconds.</param>
    public async Task DelayedCall(float delay, Action callback)
    {
        await Stage.Loop.Delay(delay, UntilDestroyed);
        callback();
    }

    /// <summary>Ends once the routine has been started.</summary>
    public Task DelayedCall(float delay, Func<CancellationToken, Task> routine) =>
        DelayedCall(delay, () => InBackground(() => routine(UntilDestroyed)));

    /// <summary>The same delayed call, not yet started.</summary>
    public Func<Task> DelayedMethodCall(float delay, Action callback) => () => DelayedCall(delay, callback);

    /// <inheritdoc cref="DelayedMethodCall"/>
    public Func<Task> DelayedRoutine(float delay, Func<CancellationToken, Task> routine) =>
        () => DelayedCall(delay, routine);

    /// <summary>Skips the base, so that a new helper can always be created.</summary>
    protected override void OnDestroyed() => CoreLoggerFactory.GetLogger(this).Debug("Stopping all Coroutines");
}
