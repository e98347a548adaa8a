using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Ground;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>Puts the sea and all grounds into the world, and keeps their land as the service shows it.</summary>
sealed class GroundViews : GameService
{
    readonly Dictionary<Id<BuildingGroundType>, IslandGround> views = [];

    /// <summary>Once, with the first game state: until then the land is built in the background.</summary>
    public void Create()
    {
        if (views.Count > 0) return;
        foreach (var type in Design.BuildingGrounds)
        {
            var shown = Get<IBuildingGroundService>().Shown(type.Id);
            var view = Get<ISeaService>().AddGround(type.Id, () => Get<GroundQueries>().OccupiedTiles(shown.Current));
            views[type.Id] = view;
            shown.Watch(ground => view.Show(ground.IsAbsent ? new HashSet<int>() : ground.Unlocked, !ground.IsAbsent));
        }
        var archipelago = Design.Archipelago;
        Get<IGameCamera>().Place(archipelago.OpeningView.ToVector3(), (float)archipelago.OpeningZoom);
    }

    /// <summary>Makes room for buildings that have grown beyond the player's land.</summary>
    public void ClearOnMap(Id<BuildingGroundType> ground, IReadOnlySet<int> expansions) =>
        views.GetValueOrDefault(ground)?.ClearOnMap(expansions);

    /// <summary>Lets the flowers of an expansion give way to what stands there now.</summary>
    public void RefreshPlants(Id<BuildingGroundType> ground, int expansion) =>
        views.GetValueOrDefault(ground)?.RefreshPlants(expansion);
}
