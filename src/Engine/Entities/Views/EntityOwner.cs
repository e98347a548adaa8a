using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>
/// Gives its object an entity for as long as the object lives. If there is a <see cref="SceneObjectEntityLink"/> beside
/// it, the object is the view of that entity.
/// </summary>
public sealed class EntityOwner(Action<Entity> setUp) : Component
{
    public Entity Entity { get; private set; }

    protected override void OnStarted()
    {
        Entity = Get<World>().Create();
        setUp(Entity);
        if (Object.Components.OfType<SceneObjectEntityLink>().FirstOrDefault() is not { } link) return;
        Entity.Set(new ViewAssetReference("")).Set(new SpawnedView(link, ""));
        link.EstablishEntityLink(Entity);
    }

    protected override void OnDestroyed() => Entity.Destroy();
}
