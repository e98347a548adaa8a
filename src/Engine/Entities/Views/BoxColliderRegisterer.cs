/*
 * Puts a view's box collider on its entity as a component when the view's components are
 * registered, and takes it off again when they are deregistered.
 */
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Engine.Entities.Views;

public readonly record struct BoxColliderComponent(BoxCollider Collider);

/// <summary>Lets systems reach the collider of an entity's view.</summary>
public sealed class BoxColliderRegisterer(BoxCollider collider) : ARegisterComponentInEntity
{
    protected internal override void RegisterComponents(Entity entity) =>
        entity.Set(new BoxColliderComponent(collider));

    protected internal override void DeregisterComponents(Entity entity) => entity.Remove<BoxColliderComponent>();
}
