using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Selected;

namespace Kestrel.Tidewood.Game.Island.Demolition;

/// <summary>Buildings are torn down for good, from the island or out of the storage.</summary>
sealed class DemolitionFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.BuildingButton(
            BuildingHudSide.Left, order: 40, IsDestructible, building => new DestroyBuildingButton(building));
        game.EditModeButton(order: 20, IsDestructible, building => new DestroyBuildingButton(building));
        game.Scene("demolish/workshop", () => new DemolitionDialog(new(Standing("windmill"))));
        game.Scene("demolish/house", () => new DemolitionDialog(new(Standing("house"))));
        game.Scene("demolish/stored", () =>
            new DemolitionDialog(new(game.Options.Design.Buildings["fountain-2"], ShouldTakeFromLimitedStorage: true)));

        Entity Standing(string group) => game.Get<BuildingRecords>().Own.First(building =>
            building.Get<Building>().Type.BuildingGroupId == game.Options.Design.BuildingGroups[group].Id);
    }

    static bool IsDestructible(Entity building) => building.Get<Building>().Type.IsDestructible;
}
