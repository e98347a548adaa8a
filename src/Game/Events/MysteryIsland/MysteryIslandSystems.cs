using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Island.Locks;

namespace Kestrel.Tidewood.Game.Events.MysteryIsland;

/// <summary>On the fog, from its view.</summary>
readonly record struct MysteryIslandFog(FogBank View);

/// <summary>Fog without a coming event shows no countdown.</summary>
sealed class MysteryIslandDisableTimerSystem : GameSystem
{
    protected override void OnCreated() => Require<MysteryIslandUnavailableTag>();

    protected override void Update(float delta)
    {
        foreach (var fog in World.With<MysteryIslandFog>().Without<MysteryIslandTimer>().Changed<MysteryIslandFog>())
            fog.Get<MysteryIslandFog>().View.LiftsAt = null;
    }
}

/// <summary>The fog counts down to the start of the island's next event.</summary>
sealed class MysteryIslandSetTimerSystem : GameSystem
{
    protected override void OnCreated() => Require<MysteryIslandUnavailableTag>();

    protected override void Update(float delta)
    {
        foreach (var fog in World.With<MysteryIslandFog>().With<MysteryIslandTimer>())
            fog.Get<MysteryIslandFog>().View.LiftsAt = fog.Get<MysteryIslandTimer>().StartTimeStamp;
    }
}

/// <summary>The lock, and where the camera flies for it, go along with the island.</summary>
[RunsIn(SystemGroup.Views, Place.Last)]
sealed class UpdateMysteryIslandUnlockHandlerSystem : GameSystem
{
    protected override void OnCreated() => Require<EventIslandTag>();

    protected override void Update(float delta)
    {
        foreach (var island in World.With<MysteryIslandUnlockHandler>().With<WorldPosition>().Changed<WorldPosition>())
            if (island.Get<MysteryIslandUnlockHandler>().IslandUnlockHandler is { IsEnabled: true } handler)
                handler.UpdateIslandLockedEntityPosition();
    }
}

sealed class IslandUnlockHandlerDataSetter(IslandUnlockHandler handler) : ASetEntityData
{
    protected override void SetData(Entity entity) => entity.Set(new MysteryIslandUnlockHandler(handler));
}
