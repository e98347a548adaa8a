using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Entities.Views;

public enum CheckMethod { Position, RenderBounds, Collider }

public enum ActionOnEvent { DoNothing, Enable, Disable }

/// <summary>Switches an object on and off by whether an entity is in the window.</summary>
public sealed class ViewportBasedStartAndDestroyAuthoring(SceneObject target)
    : ACreateDestroyEntityOnStartAndDestroyAuthoring
{
    Entity lookUpEntity;

    public CheckMethod HowToCheck { get; init; }

    /// <summary>The size of a box around the position, or what is added to the size of measured bounds.</summary>
    public Vector3 BoxExpansions { get; init; }

    public Vector3 BoxCenterOffset { get; init; }

    public ActionOnEvent Visible { get; init; }

    public ActionOnEvent PartiallyVisible { get; init; }

    public ActionOnEvent Invisible { get; init; }

    protected override bool ReadyForCreationOnAwake => false;

    /// <summary>Measures its view, and applies the next result even if it is the same as the last.</summary>
    public void SetLookupEntity(Entity entity)
    {
        lookUpEntity = entity;
        if (entity == default) DestroyEntity();
        else if (Entity.Exists) SetComponentData(Entity);
        else CreateEntity();
    }

    public void ClearLookupEntity() => SetLookupEntity(default);

    protected override void SetComponentData(Entity check)
    {
        check.Set(new ViewportBasedEnableDisable(lookUpEntity, Visible, PartiallyVisible, Invisible))
            .Set(new ViewportBasedEnableDisableTarget(target));
        if (HowToCheck == CheckMethod.Position && BoxExpansions == Vector3.Zero) check.Set<ViewportPositionCheckTag>();
        else check.Set(new ViewportBoundsCheck(BoxOf(lookUpEntity)));
    }

    /// <summary>The entity lasts until the frame's end, but must not switch the target any more.</summary>
    protected override void OnBeforeEntityDestroy() => Entity.Remove<ViewportBasedEnableDisable>();

    Bounds BoxOf(Entity entity)
    {
        var (min, max) = Measure(entity) is { IsEmpty: false } measured ? measured : default;
        return new(min + BoxCenterOffset - BoxExpansions / 2, max + BoxCenterOffset + BoxExpansions / 2);
    }

    /// <summary>Relative to the view's root, at the scale 1. Nothing without a view or a size.</summary>
    Bounds Measure(Entity entity)
    {
        if (HowToCheck == CheckMethod.Position || !entity.TryGet<SpawnedView>(out var view)) return Bounds.Nothing;
        var root = view.Link.Object;
        var place = Matrix4x4.CreateScale(root.Scale) * Matrix4x4.CreateTranslation(root.WorldPosition);
        if (!Matrix4x4.Invert(place, out var toRoot)) return Bounds.Nothing;
        var parts = HowToCheck == CheckMethod.Collider
            ? from collider in root.All<Collider>(inactiveToo: true) where collider.IsOn select collider.WorldBounds
            : from model in root.All<ModelObject>()
              select model.Model?.Bounds.Transformed(model.WorldMatrix) ?? Bounds.Nothing;
        return parts.Aggregate(Bounds.Nothing, (all, part) => all.With(part)).Transformed(toRoot);
    }
}
