using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>The button that starts the upgrade: normal, premium, or disabled and telling why.</summary>
/// <param name="next">Null at the highest level.</param>
sealed class UpgradeDialogButtons(
    Entity building, BuildingType? next, UpgradeRequirements requirements, InventoryTypes payer, Func<Task> start) : Row
{
    CostButton button = null!;

    /// <summary>The first reason that applies; null if the upgrade can start.</summary>
    LocalizerParams? DisabledReason =>
        requirements.IsOverMaxPlayerLevel ? CreateText("obstacle.future.reason")
        : next is null ? CreateText("obstacle.topLevel.reason")
        : requirements.Result.NeedsHigherGuildRole ? CreateText("obstacle.guildRole.reason")
        : !requirements.AreMet ? CreateText("upgrade.requirementsNotMet")
        : building.BusyReason();

    protected override void OnCreated()
    {
        button = next is { IsPremium: true }
            ? new PremiumUpgradeButton { InventoryType = payer }
            : new CostButton { InventoryType = payer };
        var costs = next?.ConstructionStates.Costs.ToLookup(cost => cost.Item.Group == InventoryGroupType.Currencies);
        button.SetCostDisplay(CreateText("building.upgrade"), [.. costs?[true] ?? []]);
        button.FurtherCosts = [.. costs?[false] ?? []];
        button.Height = 90;
        button.MinWidth = 390;
        button.ActionAsync = start;
        button.Refused = OnUpgradeDisabledButtonClicked;
        AlignY = Align.Center;
        Add(button);
    }

    protected override void OnEnabled()
    {
        // The upgrade's own start changes the state too, and must not grey the button of the closing dialog.
        Listen<BuildingStateChangeEvent>(_ =>
        {
            if (!button.IsBusy) ShowUpgradeButtons();
        });
        ShowUpgradeButtons();
    }

    void ShowUpgradeButtons() => button.IsAvailable = DisabledReason is null;

    void OnUpgradeDisabledButtonClicked()
    {
        if (DisabledReason is { } reason) Get<IFloatingTextService>().ShowText(button, reason);
    }
}

/// <summary>Violet whatever it costs.</summary>
sealed class PremiumUpgradeButton : CostButton
{
    protected override Gradient PayingColors => Palette.Violet;
}
