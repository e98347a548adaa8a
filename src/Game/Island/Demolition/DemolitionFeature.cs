using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Demolition;

/// <summary>Buildings are torn down for good, from the island or out of the storage.</summary>
sealed class DemolitionFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.BuildingButton(BuildingHudSide.Left, order: 20, _ => true, CreateButton);
        game.EditModeButton(order: 10, _ => true, CreateButton);
        game.Scene("demolish/workshop", () => new DemolitionDialog(new(Standing("windmill"))));
        game.Scene("demolish/house", () => new DemolitionDialog(new(Standing("house"))));
        game.Scene("demolish/stored", () =>
            new DemolitionDialog(new(game.Options.Design.Buildings["fountain-2"], ShouldTakeFromLimitedStorage: true)));

        Entity Standing(string group) => game.Get<BuildingRecords>().Own.First(building =>
            building.Get<Building>().Type.BuildingGroupId == game.Options.Design.BuildingGroups[group].Id);
    }

    /// <summary>
    /// Empty for what has to stay, so that no other button is ever where the player then finds this one.
    /// </summary>
    static UiNode CreateButton(Entity building) => building.Get<Building>().Type.IsDestructible
        ? new DestroyBuildingButton(building)
        : new UiNode { MinWidth = HudButton.UsualSize };
}
