using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>The land of all grounds.</summary>
sealed class GroundViews : GameService
{
    readonly Dictionary<Id<BuildingGroundType>, GroundView> views = [];

    public GroundView this[Id<BuildingGroundType> ground] => views[ground];

    protected override void Initialize()
    {
        foreach (var ground in Design.BuildingGrounds)
            views[ground.Id] = Stage.Root.Add(new GroundView(Get<IBuildingGroundService>()[ground.Id]));
    }
}
