/*
 * Shows one building's demolition and answers true once the service has carried it out. OnCreated
 * builds the layout and wires its button, OnEnabled keeps the button in step with building states
 * and inventory, and a press leads through a confirmation to DemolishAsync. Refusal is the one
 * test behind both the button's availability and the text of a refusal. Without a BuildingEntity,
 * the requirements, the model and the service call switch to those of a stored building.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Demolition;

/// <param name="BuildingEntity">None for a stored building.</param>
/// <param name="ShouldTakeFromLimitedStorage">Where a stored building lies.</param>
sealed record DemolitionDialogData(
    BuildingType Building, bool ShouldTakeFromLimitedStorage, Entity? BuildingEntity = null)
{
    /// <summary>
    /// A standing building brings its own type. The storage flag is false here and isn't read while
    /// there is an entity.
    /// </summary>
    public DemolitionDialogData(Entity building) : this(building.Get<Building>().Type, false, building) { }

    public bool IsBuildingInStorage => BuildingEntity is null;
}

/// <summary>Shows what a demolition takes and pays, asks once more, and demolishes. Answers whether it did.</summary>
sealed class DemolitionDialog(DemolitionDialogData data) : View<bool>
{
    DemolitionLayout layout = null!;

    DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>The people who live in it must not be needed anywhere. Nobody lives in a stored one.</summary>
    IReadOnlyList<ItemTransaction> Requirements => data.IsBuildingInStorage ? [] :
    [
        .. data.Building.FinishStates.Effects.EffectResources.Where(effect => effect.Amount > 0
            && Design.BuildingGrounds.Any(ground => ground.Workers == effect.Item)),
    ];

    /// <summary>
    /// Null means that the demolition may go ahead. Missing residents come before a busy building,
    /// and just the first missing item is named. It is worked out anew on each read, so it follows
    /// the inventory and the building's state.
    /// </summary>
    LocalizerParams? Refusal
    {
        get
        {
            if (Requirements.MissingToPay(Design, Get<IPlayerInventoryService>()) is not [var needed, ..])
                return data.BuildingEntity?.BusyReason();
            return UnavailableReason.ReasonToKeep(Design, needed);
        }
    }

    protected override void OnCreated()
    {
        layout = Add(new DemolitionLayout(Design, data, Requirements));
        if (data.BuildingEntity is { } building) layout.Model.LoadBuildingModel(building);
        else layout.Model.LoadBuildingModel(data.Building);
        layout.Demolish.ActionAsync = OnDemolishButtonClickedAsync;
        // The reason is read at the moment of the refusal. The null-forgiving mark relies on
        // UpdateButtons, which makes the button unavailable when there is a reason.
        layout.Demolish.Refused = () => Get<IFloatingTextService>().ShowText(layout.Demolish, Refusal!);
    }

    protected override void OnEnabled()
    {
        Listen<BuildingStateChangeEvent>(_ => UpdateButtons());
        Listen<InventoryChangedEvent>(_ => UpdateButtons());
        UpdateButtons();
    }

    void UpdateButtons() => layout.Demolish.IsAvailable = Refusal is null;

    /// <summary>Both dialogs close together, whatever the player answers.</summary>
    async Task OnDemolishButtonClickedAsync()
    {
        var buildings = Get<IBuildingService>();
        var name = LocalizerParams.CreateText(Design.NameKey(data.Building));
        var question = new ConfirmDialog("demolish.confirm", name) { IsDestructive = true };
        // Stays open until this method ends, thus also while the service is working.
        await using var confirmation = Get<IUiStackingService>().Open(question);
        var isConfirmed = await confirmation.Instance.Result;
        // A no short-circuits: the service isn't called, and the dialog answers false.
        Complete(isConfirmed && await DemolishAsync(buildings));
    }

    /// <summary>
    /// The building may have vanished while the question was open, so its existence is checked
    /// right before the call.
    /// </summary>
    async Task<bool> DemolishAsync(IBuildingService buildings) => data.BuildingEntity is { } building
        ? building.Exists && await buildings.DestructBuildingAsync(building)
        : await buildings.DemolishStoredBuildingAsync(data.Building, data.ShouldTakeFromLimitedStorage);
}
