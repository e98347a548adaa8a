using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>
/// A part of a view that stands for entities of its own: a sign, a place to stand on. They exist while the view is
/// linked to its entity, which is their parent, or without a parent through an <see cref="EntitySpawner"/>.
/// </summary>
public abstract class AEntitySpawnDefinitionInterface : Component
{
    Entity[]? spawned;

    /// <summary>What they take over from the parent.</summary>
    protected virtual DataSyncOptions ParentLinkSyncOptions => DataSyncOptions.None;

    public virtual bool ShouldSpawn(Entity parent) => true;

    /// <summary>False while its entities exist already.</summary>
    public bool TrySpawn(World world, Entity parent = default)
    {
        if (spawned is not null) return false;
        spawned = new Entity[Amount];
        for (var i = 0; i < spawned.Length; i++)
        {
            spawned[i] = world.Create();
            if (parent.Exists && ParentLinkSyncOptions != DataSyncOptions.None)
                parent.AddDataSync(spawned[i], ParentLinkSyncOptions);
            SetUp(i, spawned[i], parent);
        }
        return true;
    }

    public void DeSpawn()
    {
        foreach (var entity in spawned ?? []) entity.Destroy();
        spawned = null;
    }

    private protected abstract int Amount { get; }

    private protected abstract void SetUp(int index, Entity entity, Entity parent);
}

/// <summary>Describes one entity.</summary>
public abstract class AEntitySpawnDefinition : AEntitySpawnDefinitionInterface
{
    private protected sealed override int Amount => 1;

    protected abstract void SetComponentData(Entity entity, Entity parent);

    private protected sealed override void SetUp(int index, Entity entity, Entity parent) =>
        SetComponentData(entity, parent);
}

/// <summary>Describes a batch of entities.</summary>
public abstract class AEntitiesSpawnDefinition : AEntitySpawnDefinitionInterface
{
    /// <summary>Without it, all are set up as the first one.</summary>
    protected virtual bool NeedsIndividualComponentSetup => true;

    private protected sealed override int Amount => GetSpawnAmount();

    protected abstract int GetSpawnAmount();

    protected abstract void SetComponentData(int index, Entity entity, Entity parent);

    private protected sealed override void SetUp(int index, Entity entity, Entity parent) =>
        SetComponentData(NeedsIndividualComponentSetup ? index : 0, entity, parent);
}
