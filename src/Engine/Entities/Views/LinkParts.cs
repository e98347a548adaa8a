using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>A part of a view that writes data to the entity when they are linked.</summary>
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
