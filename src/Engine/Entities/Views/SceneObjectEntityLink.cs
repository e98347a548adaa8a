using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>
/// Links a view to its entity; it sits on the view's root. Linking calls the view's parts in order: first those that
/// set data, then those that add components, then those that create further entities.
/// </summary>
public sealed class SceneObjectEntityLink : Component
{
    CancellationTokenRegistration untilDestroyed;
    ARegisterComponentInEntity[] registers = [];
    AEntitySpawnDefinitionInterface[] children = [];

    /// <summary>Keeps its value after the link has ended.</summary>
    public Entity Entity { get; private set; }

    /// <summary>The part of the view that is mirrored with the entity's rotation.</summary>
    public SceneObject? RotationMirroringTarget { get; init; }

    /// <summary>Awaited before a released view disappears.</summary>
    public ASceneAsyncHandler? AsyncHandler { get; init; }

    /// <summary>Where views overlap, a tap goes to the highest.</summary>
    public int InteractablePriority { get; init; }

    public void EstablishEntityLink(Entity entity)
    {
        UnlinkEntity();
        Entity = entity;
        untilDestroyed = UntilDestroyed.Register(UnlinkEntity);
        foreach (var setter in Object.All<ASetEntityData>(inactiveToo: true)) setter.SetData(entity);
        registers = [.. Object.All<ARegisterComponentInEntity>(inactiveToo: true)];
        foreach (var register in registers) register.RegisterComponents(entity);
        children = [.. Object.All<AEntitySpawnDefinitionInterface>(inactiveToo: true)];
        foreach (var child in children)
            if (child.ShouldSpawn(entity)) child.TrySpawn(entity.World, entity);
    }

    /// <summary>Takes back what linking has added. Nothing happens without a link.</summary>
    public void UnlinkEntity()
    {
        untilDestroyed.Dispose();
        foreach (var child in children) Guard.Run(child, spawned => spawned.DeSpawn());
        if (Entity.Exists)
            foreach (var register in registers)
                Guard.Run(register, Entity, (added, entity) => added.DeregisterComponents(entity));
        registers = [];
        children = [];
    }
}
