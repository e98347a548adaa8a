using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>Opens the upgrade dialog for the selected building, or for the only building of a group.</summary>
sealed class UpgradeButton(Id<BuildingGroupType>? group = null) : HudButton("tools", "building.upgrade", isMain: true)
{
    protected override void OnCreated()
    {
        ActionAsync = ExecuteAsync;
        Add(new UiElementRegisterer(UiElementType.BuildingHudUpgradeButton));
        Add(new Shortcut(BuildingInput.Upgrade));
        Add(new UpgradeBadgeEnabler(group));
    }

    async Task ExecuteAsync()
    {
        if (!TryGetBuildingEntity(out var building)) return;
        var hasStarted = await Get<IUiStackingService>().AskAsync(new UpgradeDialog(building));
        // Otherwise its panel stays as it was, with what the player had chosen there.
        var selection = Get<IBuildingSelection>();
        if (hasStarted && selection.Selected.Current == building) selection.UnselectBuildings();
    }

    bool TryGetBuildingEntity(out Entity building) => group is { } id
        ? Stage.Tools.TryGetUniqueBuildingEntity(id, out building)
        : Stage.Tools.TryGetSelectedBuildingEntity(null, out building);
}
