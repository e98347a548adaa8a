/*
 * Surveys the footways again when the ground, the number of standing buildings or one of their
 * components has changed. The ground is taken from the first standing building, so there has to be
 * at least one. The last ground and count are kept to skip updates in which nothing happened.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>Looks for footways anew when a building comes, goes, moves or grows, and when the land does.</summary>
[RunsIn(SystemGroup.Simulation, Place.First)]
sealed class SurveySystem : GameSystem
{
    BuildingGround? known;
    int count;

    Query Standing => World.With<Building>().With<GridTransform>().Without<MoveSelectionTag>().Or<OtherPlayerOwnedTag>();

    protected override void OnCreated() => Require(Standing);

    protected override void Update(float delta)
    {
        var ground = Get<IBuildingGroundService>()[Standing.First!.Value.Get<Building>().Ground].Current;
        if (ground == known && Standing.Count == count
            && !Standing.HasChanged<GridTransform>() && !Standing.HasChanged<Building>()) return;
        (known, count) = (ground, Standing.Count);
        Get<Footways>().Survey(ground, Standing);
    }
}
