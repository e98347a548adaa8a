/*
 * Works out the world position, rotation, scale and hidden state that receivers take from their
 * source. Each system hands its option to DataSyncSystem, whose Update calls Combine for the
 * receivers of changed sources and records a result only where it differs. The placement systems
 * then call Refresh, so that a changed local part takes effect even if the source stood still.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Sync;

public sealed class PositionDataSyncSystem() : DataSyncSystem<WorldPosition>(DataSyncOptions.Position)
{
    protected override void Update(float delta)
    {
        base.Update(delta);
        // A turning source swings its receivers' offsets around it, so their positions change
        // although its own doesn't.
        foreach (var source in Sources.With<WorldRotation>().Changed<WorldRotation>()) PassOn(source);
        Refresh<LocalPosition>();
    }

    protected override WorldPosition Combine(Entity source, Entity receiver, DataSyncOptions options)
    {
        var origin = source.Get<WorldPosition>();
        if (!receiver.TryGet<LocalPosition>(out var local)) return origin;
        var isTurned = source.TryGet<WorldRotation>(out var rotation);
        // With the source at (10, 0, 0), turned 90 degrees about Z, a local (2, 0, 0) gives (10,
        // 2, 0). The source's scale doesn't stretch the offset.
        return new(origin.Value + (isTurned ? Vector3.Transform(local.Value, rotation.Value) : local.Value));
    }
}

public sealed class RotationDataSyncSystem() : DataSyncSystem<WorldRotation>(DataSyncOptions.Rotation)
{
    protected override void Update(float delta)
    {
        base.Update(delta);
        Refresh<LocalRotation>();
    }

    /// <summary>Without the mirroring option a receiver keeps its own, until it is turned.</summary>
    protected override WorldRotation Combine(Entity source, Entity receiver, DataSyncOptions options)
    {
        var from = source.Get<WorldRotation>();
        var current = receiver.Get<WorldRotation>();
        // The order matters: the local rotation is applied first, then the source's.
        var value = receiver.TryGet<LocalRotation>(out var local) ? from.Value * local.Value : from.Value;
        return new(value, options.HasFlag(DataSyncOptions.RotationMirroring)
            ? from.ShouldMirrorXAxis
            : current.ShouldMirrorXAxis && value == current.Value);
    }
}

public sealed class ScaleDataSyncSystem() : DataSyncSystem<WorldScale>(DataSyncOptions.Scale)
{
    protected override void Update(float delta)
    {
        base.Update(delta);
        Refresh<LocalScale>();
    }

    protected override WorldScale Combine(Entity source, Entity receiver, DataSyncOptions options)
    {
        var scale = source.Get<WorldScale>();
        return receiver.TryGet<LocalScale>(out var local) ? new(scale.Value * local.Value) : scale;
    }
}

public sealed class DisabledByTypeDataSyncSystem() : DataSyncSystem<DisabledByType>(DataSyncOptions.DisableState)
{
    const DisabledType Inherited = DisabledType.DataSyncSourceDisabled;

    protected override DisabledByType Combine(Entity source, Entity receiver, DataSyncOptions options)
    {
        var own = receiver.Get<DisabledByType>().Value & ~Inherited;
        // Any reason for hiding the source counts, including an inherited one, so hiding travels
        // down a chain of links.
        return new(source.Get<DisabledByType>().Value == DisabledType.None ? own : own | Inherited);
    }

    /// <summary>Changes only its own hide reason: other systems may change theirs before the playback.</summary>
    protected override void Record(Entity receiver, DisabledByType value) =>
        World.EndSimulation.Do(() => receiver.Hide(Inherited, value.Value.HasFlag(Inherited)));
}
