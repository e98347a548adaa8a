namespace Kestrel.Tidewood.Engine.Entities.Sync;

/// <summary>
/// What a source passes on to a receiver. The game may add bits and a <see cref="ValueDataSyncSystem{T}"/> for each.
/// </summary>
[Flags]
public enum DataSyncOptions
{
    None = 0,
    Position = 1 << 0,
    Rotation = 1 << 1,
    Scale = 1 << 2,

    /// <summary>Together with <see cref="Rotation"/>.</summary>
    RotationMirroring = 1 << 3,

    /// <summary>The receiver ends with its source.</summary>
    Destruction = 1 << 4,
    TimerData = 1 << 6,

    /// <summary>The receiver is hidden while its source is.</summary>
    DisableState = 1 << 7,

    PositionRotationScale = Position | Rotation | Scale,
    DisableAndDestruction = DisableState | Destruction,
    Everything = -1,
}
