using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>Where flowers have given way to a building.</summary>
readonly record struct CoveredMeadow(Id<BuildingGroundType> Ground, Footprint Tiles) : ICleanUp;

/// <summary>Lets flowers and grass make room for buildings, and grow again behind them.</summary>
[RunsIn(SystemGroup.Reaction)]
sealed class MeadowSystem : GameSystem
{
    readonly HashSet<(Id<BuildingGroundType> Ground, int Expansion)> stale = [];

    Query Standing => World.With<Building>().With<GridTransform>().Without<MoveSelectionTag>();

    Query Gone => World.With<CoveredMeadow>().Without<Alive>();

    protected override void OnCreated() => Require(World.With<Building>().Or<CoveredMeadow>());

    protected override void Update(float delta)
    {
        foreach (var building in Standing.Changed<GridTransform, Building>())
        {
            var now = new CoveredMeadow(building.Get<Building>().Ground, building.Footprint);
            if (building.TryGet<CoveredMeadow>(out var before)) Leave(before);
            building.Set(now);
            Leave(now);
        }
        foreach (var gone in Gone)
        {
            Leave(gone.Get<CoveredMeadow>());
            gone.Remove<CoveredMeadow>();
        }
        foreach (var (ground, expansion) in stale) Get<GroundViews>().RefreshPlants(ground, expansion);
        stale.Clear();
    }

    void Leave(CoveredMeadow place)
    {
        var layout = Get<IBuildingGroundService>()[place.Ground].Current.Layout;
        foreach (var (x, y) in place.Tiles.Tiles()) stale.Add((place.Ground, layout.PositionToExpansionId(x, y)));
    }
}
