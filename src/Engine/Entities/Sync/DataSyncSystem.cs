using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Entities.Sync;

/// <summary>
/// Copies one kind of value from sources to their receivers where it differs. Writes are deferred, so a change travels
/// one link a frame and later systems see it.
/// </summary>
[RunsIn(SystemGroup.Sync)]
[RunsAfter<DataSyncCleanUpSystem>]
public abstract class DataSyncSystem<T>(DataSyncOptions option) : GameSystem
{
    protected Query Sources => World.With<DataSyncReceivers>().With<T>();

    protected override void OnCreated() => Require(Sources);

    protected override void Update(float delta)
    {
        foreach (var source in Sources.Changed<T, DataSyncReceivers>()) PassOn(source);
    }

    protected void PassOn(Entity source)
    {
        foreach (var (receiver, options) in source.Get<DataSyncReceivers>()) PassOn(source, receiver, options);
    }

    /// <summary>Brings those receivers up to date whose own local part has changed.</summary>
    protected void Refresh<TLocal>()
    {
        foreach (var receiver in World.With<DataSyncSource>().With<TLocal>().With<T>().Changed<TLocal>())
        {
            var (source, options) = receiver.Get<DataSyncSource>();
            if (source.Has<T>()) PassOn(source, receiver, options);
        }
    }

    protected abstract T Combine(Entity source, Entity receiver, DataSyncOptions options);

    protected virtual void Record(Entity receiver, T value) => World.EndSimulation.Set(receiver, value);

    void PassOn(Entity source, Entity receiver, DataSyncOptions options)
    {
        if (!options.HasFlag(option)) return;
        if (!receiver.TryGet<T>(out var current))
        {
            Log.Warning<DataSyncReceivers>($"Entity {receiver} is to receive {option}, but has no {typeof(T).Name}.");
            return;
        }
        var value = Combine(source, receiver, options);
        if (!EqualityComparer<T>.Default.Equals(value, current)) Record(receiver, value);
    }
}

/// <summary>Passes a component on as it is.</summary>
public sealed class ValueDataSyncSystem<T>(DataSyncOptions option) : DataSyncSystem<T>(option)
{
    protected override T Combine(Entity source, Entity receiver, DataSyncOptions options) => source.Get<T>();
}
