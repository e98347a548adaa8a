using System.Numerics;
using Kestrel.Tidewood.Engine.Entities.Sync;

namespace Kestrel.Tidewood.Engine.Entities.Views;

/// <summary>The camera's state. On a single entity; written by the system that moves the camera.</summary>
/// <param name="ReferenceZoom">The zoom at which entities of constant screen size have scale 1.</param>
public readonly record struct CameraView(Quaternion Rotation, float Zoom, float ReferenceZoom);

/// <summary>
/// The entity always faces the camera, turned by its <see cref="LocalRotation"/> if it follows nobody.
/// </summary>
public readonly record struct SyncWithCameraRotationTag;

/// <summary>The entity keeps its size on screen, however far away the camera is.</summary>
public readonly record struct ScaleByCameraZoomTag;

[RunsIn(SystemGroup.Movement, Place.Last)]
public sealed class CameraFacingSystem : GameSystem
{
    Query Facing => World.With<SyncWithCameraRotationTag>().With<WorldRotation>();

    Query Sized => World.With<ScaleByCameraZoomTag>().With<WorldScale>();

    protected override void OnCreated()
    {
        Require<CameraView>();
        Require(World.With<SyncWithCameraRotationTag>().Or<ScaleByCameraZoomTag>());
    }

    /// <summary>All of them if the camera has changed, else only the new ones.</summary>
    protected override void Update(float delta)
    {
        if (World.With<CameraView>().Only is not { } camera) return;
        var view = camera.Get<CameraView>();
        var hasChanged = World.With<CameraView>().HasChanged<CameraView>();
        foreach (var entity in hasChanged ? Facing.GetEnumerator() : Facing.Changed<SyncWithCameraRotationTag>())
            Turn(entity, view.Rotation);
        if (view.ReferenceZoom == 0) return;
        foreach (var entity in hasChanged ? Sized.GetEnumerator() : Sized.Changed<ScaleByCameraZoomTag>())
            Scale(entity, new(view.Zoom / view.ReferenceZoom));
    }

    static void Turn(Entity entity, Quaternion rotation)
    {
        if (!entity.Has<DataSyncSource>() && entity.TryGet<LocalRotation>(out var local)) rotation *= local.Value;
        entity.Set(entity.Get<WorldRotation>() with { Value = rotation });
    }

    /// <summary>An entity that receives its scale from a source is scaled relative to that.</summary>
    static void Scale(Entity entity, Vector3 scale)
    {
        if (entity.TryGet<DataSyncSource>(out var source) && source.ReceivedSyncs.HasFlag(DataSyncOptions.Scale))
            entity.Set(new LocalScale(scale));
        else entity.Set(new WorldScale(scale));
    }
}
