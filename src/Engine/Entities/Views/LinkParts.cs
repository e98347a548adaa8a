using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>A part of a view that tells the entity something when they are linked.</summary>
public abstract class ASetEntityData : Component
{
    protected internal abstract void SetData(Entity entity);
}

/// <summary>A part of a view that gives the entity components for as long as they are linked.</summary>
public abstract class ARegisterComponentInEntity : Component
{
    protected internal abstract void RegisterComponents(Entity entity);

    protected internal abstract void DeregisterComponents(Entity entity);
}

/// <summary>Gives the entity one component for as long as the view is linked.</summary>
public sealed class ComponentRegister<T>(T value) : ARegisterComponentInEntity
{
    protected internal override void RegisterComponents(Entity entity) => entity.Set(value);

    protected internal override void DeregisterComponents(Entity entity) => entity.Remove<T>();
}

/// <summary>
/// A part of a view that stands for entities of its own, as long as the view is linked: a sign, a place to stand on.
/// </summary>
public abstract class AEntitySpawnDefinition : Component
{
    Entity[] spawned = [];

    /// <summary>What they take over from the view's entity.</summary>
    protected virtual DataSyncOptions ParentLinkSyncOptions => DataSyncOptions.None;

    protected abstract IEnumerable<Entity> Create(World world, Entity parent);

    internal void Spawn(Entity parent)
    {
        spawned = [.. Create(parent.World, parent)];
        if (ParentLinkSyncOptions == DataSyncOptions.None) return;
        foreach (var child in spawned) parent.AddDataSync(child, ParentLinkSyncOptions);
    }

    internal void Despawn()
    {
        foreach (var entity in spawned) entity.Destroy();
        spawned = [];
    }
}
