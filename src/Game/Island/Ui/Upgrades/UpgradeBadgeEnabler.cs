using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>
/// A badge for a building that nothing but costs and builders keep from its upgrade: a green arrow if the player can
/// pay, otherwise the first item that is missing.
/// </summary>
/// <param name="fallback">Whose only building counts while none is selected.</param>
sealed class UpgradeBadgeEnabler(Id<BuildingGroupType>? fallback = null) : UiNode
{
    protected override void OnEnabled() => InBackground(CheckBadgeStatus);

    async Task CheckBadgeStatus()
    {
        var shows = Stage.Tools.TryGetSelectedBuildingEntity(fallback, out var building)
            && await ShouldShowBadgeAsync(building);
        DestroyChildren();
        if (shows) Add(CreateBadge(building.Get<Building>().Type));
    }

    async Task<bool> ShouldShowBadgeAsync(Entity building) =>
        !building.IsBuildingReadyToUnveil && await Stage.Tools.IsBuildingUpgradableAsync(building);

    Panel CreateBadge(BuildingType current)
    {
        var design = Get<IBalancingDataService>().Current;
        var payer = current.IsGuildBuilding ? InventoryTypes.GuildInventory : InventoryTypes.PlayerInventory;
        var missing = design.Levels.After(current)!.ConstructionStates.Costs
            .Where(cost => payer.ServiceOn(Stage).GetAmount(cost.Item) < cost.Amount).ToList();
        var badge = new Panel
        {
            Style = missing is [] ? Plates.Alert with { Colors = Palette.Green } : Plates.Pill, BlocksPointer = false,
            Width = 48, Height = 48, AlignX = Align.End, AlignY = Align.Start, Margin = new(0, -27, -24, 0),
        };
        if (missing is [var first, ..]) badge.Add(new IconView(design.IconOf(design.Items[first.Item]), 33));
        else badge.Add(new SignView(SignShape.Up, Palette.Green));
        return badge;
    }
}
