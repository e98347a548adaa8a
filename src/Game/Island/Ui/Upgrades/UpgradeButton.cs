using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>Opens the upgrade dialog. A green arrow tells that only the price is in the way.</summary>
sealed class UpgradeButton(Entity building) : HudButton("construction", "building.upgrade", isMain: true)
{
    protected override void OnCreated()
    {
        ActionAsync = UpgradeAsync;
        Add(new UiElementRegisterer(UiElementType.BuildingHudUpgradeButton));
        Add(new Shortcut(BuildingInput.Upgrade));
        var upgrade = Upgrade.Of(Get<IBalancingDataService>().Current, building, Get<IPlayerFacts>());
        if (upgrade.Obstacle is not null) return;
        Add(new Panel
        {
            Style = Plates.Alert with { Colors = Palette.Green }, BlocksPointer = false,
            Width = 48, Height = 48, AlignX = Align.End, AlignY = Align.Start, Margin = new(0, -27, -24, 0),
            Children = [new SignView(SignShape.Up, Palette.Green)],
        });
    }

    async Task UpgradeAsync()
    {
        if (await Get<IUiStackingService>().AskAsync(new UpgradeDialog(building))) Get<IBuildingSelection>().Deselect();
    }
}
