using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>The button that starts the upgrade: normal, premium, or disabled and telling why.</summary>
sealed class UpgradeDialogButtons : UiNode
{
    /// <param name="next">Null at the highest level.</param>
    public UpgradeDialogButtons(
        Entity building, BuildingType? next, UpgradeRequirements requirements, InventoryTypes payer, Func<Task> start)
    {
        var reason = DisabledReason(building, next, requirements);
        var button = reason is null && next!.IsPremium
            ? new PremiumUpgradeButton { InventoryType = payer }
            : new CostButton { InventoryType = payer };
        var price = next?.ConstructionStates.Costs.Where(cost => cost.Item.Group == InventoryGroupType.Currencies);
        button.SetCostDisplay(CreateText("building.upgrade"), [.. price ?? []]);
        button.Height = 90;
        button.MinWidth = 390;
        button.ActionAsync = start;
        button.IsAvailable = reason is null;
        button.Refused = () => Get<IFloatingTextService>().ShowText(button, reason!);
        Align = Align.Center;
        Children = [button];
    }

    /// <summary>The first reason that applies; null if the upgrade can start.</summary>
    static LocalizerParams? DisabledReason(Entity building, BuildingType? next, UpgradeRequirements requirements) =>
        requirements.IsOverMaxPlayerLevel ? CreateText("obstacle.future.reason")
        : next is null ? CreateText("obstacle.topLevel.reason")
        : requirements.Result.NeedsHigherGuildRole ? CreateText("obstacle.guildRole.reason")
        : !requirements.AreMet ? CreateText("upgrade.requirementsNotMet")
        : building.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot | BuildingState.RunningProduction)
            ? building.BusyReason()
        : null;
}

/// <summary>Violet whatever it costs.</summary>
sealed class PremiumUpgradeButton : CostButton
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Colors = Palette.Violet;
    }
}
