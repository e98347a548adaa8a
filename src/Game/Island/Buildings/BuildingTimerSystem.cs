using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>Goes on with whatever follows when a building's time is over.</summary>
[RunsIn(SystemGroup.Reaction, Place.First)]
sealed class BuildingTimerSystem : GameSystem
{
    Query Over => World.With<Building>().With<TimerFinishedTag>();

    protected override void OnCreated() => Require(Over);

    protected override void Update(float delta)
    {
        foreach (var building in Over) Get<BuildingRecords>().Refresh(building);
    }
}
