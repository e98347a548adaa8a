/*
 * Puts together the upgrade dialog for one building and runs the upgrade when its button is
 * pressed. The next level is looked up once on creation and handed to the details, the
 * requirements and the buttons, which all work from it. The view completes with true after a
 * successful start and with false if the building has gone.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>Shows what the next level of a building brings, and starts it. Answers whether it was started.</summary>
sealed class UpgradeDialog(Entity building) : View<bool>
{
    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var current = building.Get<Building>().Type;
        var next = design.Levels.After(current);
        var payer = current.IsGuildBuilding ? InventoryTypes.GuildInventory : InventoryTypes.PlayerInventory;
        var details = new UpgradeDetails(design, building);
        details.ShowUpgradeInfoForBuilding(next);
        var requirements = new UpgradeRequirements(design, Get<IPlayerFacts>(), payer);
        // Has to come before the buttons are shown, since they read its results to decide whether
        // the upgrade is available. It also sets Active, which is checked below.
        requirements.ShowRequirements(next?.ConstructionStates, current.FinishStates);
        var buttons = new UpgradeDialogButtons(building, next, requirements, payer, StartUpgradeAsync);
        // With nothing to show, the requirements stay inactive and claim no share of the row.
        if (requirements.Active) requirements.Grow = 1;
        Add(new DialogFrame
        {
            MinWidth = 1170, Icon = "tools", Title = new Localizer(design.NameKey(next ?? current)),
            Children = [details, new Row { Spacing = 24, Gather = Align.Center, Children = [requirements, buttons] }],
        });
    }

    async Task StartUpgradeAsync()
    {
        // The building may have disappeared while the dialog was open. If the service refuses the
        // upgrade, nothing completes and the dialog stays open.
        if (!building.Exists) Complete(false);
        else if (await Get<IBuildingService>().TryUpgradeBuildingAsync(building))
        {
            Get<IAudioService>().Play("purchase");
            Complete(true);
        }
    }
}
