using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>
/// For a dialog that needs an idle building: collects and pauses a constant production, such as a house's rent, and
/// resumes it when the dialog has closed.
/// </summary>
sealed class PauseProductionButton : Button
{
    readonly Entity building;

    public PauseProductionButton(Entity building)
    {
        this.building = building;
        Icon = "pause";
        Label = new Localizer("building.rest");
    }

    /// <summary>Whether the building is busy with something that this button can pause.</summary>
    public bool CanPause => building.IsInConstantProduction();

    /// <summary>What the dialog's own button says while the building is busy; null while it is idle.</summary>
    public LocalizerParams? BusyReason => building.BusyReason(offersPause: true);

    protected override async Task RunAsync()
    {
        if (!CanPause) return;
        var recipe = building.Get<ProductionData>().Recipe;
        var production = Get<IProductionService>();
        var dialogEnded = FindAbove<View>()!.Ended;
        if (building.IsIn(BuildingState.Collectable)) await production.TryCollectProductAsync(building);
        if (building.IsIn(BuildingState.Production) && await production.CancelProductionAsync(building))
            Guard.InBackground(ResumeAsync);

        async Task ResumeAsync()
        {
            await dialogEnded;
            if (building.IsIn(BuildingState.Idle)) await production.StartProductionAsync(building, recipe, 1);
        }
    }
}
