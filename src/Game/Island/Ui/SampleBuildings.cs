using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui;

static class SampleBuildings
{
    /// <summary>For gallery scenes: a building of this level in the sample world.</summary>
    public static Entity SampleBuilding(this GameSetup game, string name) =>
        game.Get<BuildingRecords>().Own.First(building => building.Get<Building>().Type.Name == name);
}
