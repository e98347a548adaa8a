using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Selected;

namespace Kestrel.Tidewood.Game.Island.Ui.Bonuses;

/// <summary>The panel of a selected building that makes nothing: what it is, and what it gives.</summary>
sealed class BuildingBonusFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.BuildingPanel(order: 90, _ => true, CreatePanel);
        game.Scene("building-bonus", () => CreatePanel(game.SampleBuilding("town-hall-1")));

        UiNode CreatePanel(Entity building) => new Column
        {
            Spacing = 6,
            Children =
            [
                new BuildingDescription(building.Get<Building>().Type),
                new BuildingBonusPopUp(building, game.All<NamedButton>()),
            ],
        };
    }
}

sealed record NamedButton(string Name, Func<UiNode> Create);

public static class BuildingBonusSetup
{
    /// <summary>Lets content name a button that stands beside the bonuses of a selected building.</summary>
    public static void BonusPanelButton(this GameSetup game, string name, Func<UiNode> create) =>
        game.Add(new NamedButton(name, create));
}
