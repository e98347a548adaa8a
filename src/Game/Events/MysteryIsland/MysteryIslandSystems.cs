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
        var fogs = World.With<MysteryIslandFog>().With<MysteryIslandTimer>();
        foreach (var fog in fogs.Changed<MysteryIslandFog, MysteryIslandTimer>())
            fog.Get<MysteryIslandFog>().View.LiftsAt = fog.Get<MysteryIslandTimer>().StartTimeStamp;
    }
}

/// <summary>Shows the lock once the island stands, and lets it and its zoom target go along with it.</summary>
[RunsIn(SystemGroup.Views, Place.Last)]
sealed class UpdateMysteryIslandUnlockHandlerSystem : GameSystem
{
    protected override void OnCreated() => Require<EventIslandTag>();

    protected override void Update(float delta)
    {
        var islands = World.With<MysteryIslandUnlockHandler>().With<WorldPosition>();
        foreach (var island in islands.Changed<WorldPosition, MysteryIslandUnlockHandler>())
        {
            var handler = island.Get<MysteryIslandUnlockHandler>().IslandUnlockHandler;
            if (handler.Exists) handler.Active = true;
            if (handler.IsEnabled) handler.UpdateIslandLockedEntityPosition();
        }
    }
}

sealed class IslandUnlockHandlerDataSetter(IslandUnlockHandler handler) : ASetEntityData
{
    protected override void SetData(Entity entity) => entity.Set(new MysteryIslandUnlockHandler(handler));
}
