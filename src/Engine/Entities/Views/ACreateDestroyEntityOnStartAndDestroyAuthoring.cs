using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>
/// Gives its object one entity from its start until it is destroyed. If there is a
/// <see cref="SceneObjectEntityLink"/> beside it, the object is the view of that entity.
/// </summary>
public abstract class ACreateDestroyEntityOnStartAndDestroyAuthoring : Component
{
    bool isInCreation;

    public Entity Entity { get; private set; }

    /// <summary>Without it, the entity outlives the object.</summary>
    public bool DestroyOnDestroy { get; init; } = true;

    /// <summary>Without it, the subclass decides when to call <see cref="CreateEntity"/>.</summary>
    protected virtual bool ReadyForCreationOnAwake => true;

    protected abstract void SetComponentData(Entity entity);

    protected virtual void OnBeforeEntityDestroy() { }

    protected override void OnStarted()
    {
        if (ReadyForCreationOnAwake) CreateEntity();
    }

    protected override void OnDestroyed()
    {
        if (DestroyOnDestroy) DestroyEntity();
    }

    /// <summary>Does nothing while the component is off or has its entity. A failure is logged.</summary>
    protected void CreateEntity()
    {
        if (isInCreation || Entity.Exists || !IsEnabled) return;
        isInCreation = true;
        Guard.Run(this, static authoring => authoring.Create());
        isInCreation = false;
    }

    /// <summary>The entity goes when the frame's presentation begins, so running systems don't lose it.</summary>
    protected void DestroyEntity()
    {
        var owned = Entity;
        if (owned.Exists)
        {
            OnBeforeEntityDestroy();
            owned.World.BeginPresentation.Do(owned.Destroy);
        }
        Entity = default;
    }

    void Create()
    {
        Entity = Get<World>().Create();
        SetComponentData(Entity);
        if (Object.Components.OfType<SceneObjectEntityLink>().FirstOrDefault() is not { } link) return;
        Entity.Set(new ViewAssetReference("")).Set(new SpawnedView(link, ""));
        link.EstablishEntityLink(Entity);
    }
}
