using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>Where the camera looks when it follows this entity: an offset on the ground (x, z).</summary>
public readonly record struct FocusSettings(Vector2 Offset)
{
    public static Vector3 OffsetOf(Entity entity) =>
        entity.TryGet<FocusSettings>(out var focus) ? new(focus.Offset.X, 0, focus.Offset.Y) : Vector3.Zero;
}

/// <summary>The zoom with which the camera follows this entity; 0 or less for the default.</summary>
public readonly record struct OverriddenZoomTarget(float Value);

/// <summary>A part of a view that gives its entity a zoom of its own.</summary>
public sealed class OverriddenZoomTargetRegisterer(float zoomTarget) : ARegisterComponentInEntity
{
    protected override void RegisterComponents(Entity entity) => entity.Set(new OverriddenZoomTarget(zoomTarget));

    protected override void DeregisterComponents(Entity entity)
    {
        if (entity.Has<OverriddenZoomTarget>()) entity.Set(new OverriddenZoomTarget(0));
    }
}

/// <summary>On the character that gives this quest now, so that the camera finds it.</summary>
public readonly record struct QuestGiverCharacter(int QuestId);
