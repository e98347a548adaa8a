using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Entities;

/// <summary>
/// Deferred changes, played back later in the frame in the order of recording. Entities destroyed by then are skipped.
/// To change the entities that match a query at that moment, loop over it inside <see cref="Do"/>.
/// </summary>
public sealed class RecordedChanges
{
    abstract class Change
    {
        public abstract void Make(Entity entity);
    }

    sealed class SetComponent<T> : Change
    {
        public Queue<T> Values { get; } = [];

        public override void Make(Entity entity) => entity.Set(Values.Dequeue());
    }

    sealed class RemoveComponent<T> : Change
    {
        public override void Make(Entity entity) => entity.Remove<T>();
    }

    sealed class DestroyEntity : Change
    {
        public override void Make(Entity entity) => entity.Destroy();
    }

    sealed class RunAction(Action action) : Change
    {
        public override void Make(Entity entity) => Guard.Run(action);
    }

    readonly Dictionary<Type, Change> known = [];
    List<(Entity Entity, Change Change)> recorded = [], played = [];

    public void Set<T>(Entity entity, T value)
    {
        var setting = Get<SetComponent<T>>();
        setting.Values.Enqueue(value);
        recorded.Add((entity, setting));
    }

    public void Set<T>(Entity entity) where T : struct => Set(entity, new T());

    public void Remove<T>(Entity entity) => recorded.Add((entity, Get<RemoveComponent<T>>()));

    public void Destroy(Entity entity) => recorded.Add((entity, Get<DestroyEntity>()));

    public void Do(Action action) => recorded.Add((default, new RunAction(action)));

    /// <summary>Changes recorded during the playback wait for the next one.</summary>
    internal void Play()
    {
        if (recorded.Count == 0) return;
        (recorded, played) = (played, recorded);
        foreach (var (entity, change) in played) change.Make(entity);
        played.Clear();
    }

    TChange Get<TChange>() where TChange : Change, new()
    {
        if (known.TryGetValue(typeof(TChange), out var change)) return (TChange)change;
        var made = new TChange();
        known[typeof(TChange)] = made;
        return made;
    }
}
