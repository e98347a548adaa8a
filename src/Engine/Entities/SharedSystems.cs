/*
 * Fills a world with the engine's own systems. Registration decides the order among systems of the
 * same group and place, unless order attributes say otherwise, so the sequence here matters. Call
 * it once per world: Add doesn't look for duplicates.
 */
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Sync;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Entities.Views;

namespace Kestrel.Tidewood.Engine.Entities;

public static class SharedSystems
{
    /// <summary>Adds what every world needs. Do it before adding those of the game.</summary>
    public static void AddShared(this GameSystems systems)
    {
        systems.Add<DestructionDataSyncSystem>();
        systems.Add<DataSyncCleanUpSystem>();
        systems.Add<PositionDataSyncSystem>();
        systems.Add<RotationDataSyncSystem>();
        systems.Add<ScaleDataSyncSystem>();
        systems.Add<DisabledByTypeDataSyncSystem>();
        // Made by hand because its constructor takes an argument, which Add without a parameter
        // can't pass.
        systems.Add(new ValueDataSyncSystem<TimerData>(DataSyncOptions.TimerData));

        systems.Add<SteeringSystem>();
        systems.Add<SetRandomMovementPositionInRangeSystem>();
        systems.Add<StartRandomMoveCooldownSystem>();
        systems.Add<HandleMoveRandomlyCooldownSystem>();
        // Its place is Last, so it also runs after the Between systems that a game adds later to
        // the Simulation group.
        systems.Add<MovementDestinationReachedSystem>();

        // Belongs to the Movement group, so its position relative to the Simulation systems above
        // has no effect.
        systems.Add<VelocityBasedMovementSystem>();
        systems.Add<TickTimerSystem>();
        systems.Add<MoveAlongCurveSystem>();
        systems.Add<ScaleEntityOverTimeSystem>();
        systems.Add<CameraFacingSystem>();

        systems.Add<SceneObjectSpawnSystem>();
        systems.Add<DisableSceneObjectSystem>();
        systems.Add<SceneObjectTransformSystem>();
        systems.Add<DrawCircleAroundObjectSystem>();
        systems.Add<ViewportBasedEnableDisableSystem>();
    }
}
