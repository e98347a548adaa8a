/*
 * Takes an idle, movable decoration through turning, storing, placing and demolishing, then clears
 * another one out of the storage and may buy a storage slot. TryAct runs these steps in this order
 * and ignores their results, so a step that fails doesn't keep the later ones from being tried.
 * The steps work on the buildings as the earlier ones left them, which is why ornaments are looked
 * up anew. Success is read from the game afterwards, such as from the number of buildings, and not
 * from the presses.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Demolition;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Progression.Research;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Puts an ornament away, finds another place for it, and tears it down in the end; the next one goes from the shed.
/// </summary>
sealed class Rearranging() : Occasional(first: 5, visitsBetween: 12)
{
    protected override bool TryAct(Islander player)
    {
        if (FindOrnament(player) is not { } ornament) return false;
        player.TryByHand("turn", () => TryTurn(player, ornament));
        // Placing is tried only after something was stored, since it takes its building from the
        // storage.
        player.TryByHand("store", () => TryStore(player, ornament) && TryPlace(player));
        player.TryByHand("demolish", () => TryDemolish(player));
        // The first ornament may be stored or demolished by now, so its entity can't be used again
        // here.
        if (FindOrnament(player) is { } last)
            player.TryByHand("clear out", () => TryStore(player, last) && TryClearOut(player));
        // TryBuySlot can't tell whether it bought anything. The purchase shows in the next level
        // being another one, or null after the last.
        if (NextSlot(player) is { } slot && player.CanPay(slot.Cost))
            player.TryByHand("shed slot", () => TryBuySlot(player) && NextSlot(player) != slot);
        return true;
    }

    /// <summary>
    /// The cast to a nullable type lets FirstOrDefault give null when no ornament fits.
    /// </summary>
    static Entity? FindOrnament(Islander player) => player.Buildings.Where(building => building.IsIn(BuildingState.Idle)
        && player.Design.BuildingGroups[building.Get<Building>().Type.BuildingGroupId].Category
            == BuildingCategory.Decoration
        && player.Get<IBuildingPlacement>().IsBuildingMovable(building)).Cast<Entity?>().FirstOrDefault();

    static bool TryTurn(Islander player, Entity ornament)
    {
        var before = ornament.Get<GridTransform>();
        player.Get<IBuildingSelection>().Select(ornament);
        player.Hand.RunFor(.6);
        player.Press(player.See<BuildingHudEnterEditModeButton>());
        player.Hand.RunFor(.6);
        player.Get<IBuildingPlacement>().Rotate();
        player.Hand.RunFor(.3);
        player.Hand.Press(Key.Enter);
        player.Hand.RunFor(1);
        player.LookUp();
        return ornament.Get<GridTransform>() != before;
    }

    /// <summary>
    /// Storing takes the building off the island: with 12 before, 11 after means success. TryPlace
    /// checks the same count the other way round.
    /// </summary>
    public static bool TryStore(Islander player, Entity ornament)
    {
        var count = player.Buildings.Count();
        PressStore(player, ornament);
        player.See<BuildingStorageConfirmationDialog>()?.Complete(true);
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Buildings.Count() < count;
    }

    /// <summary>Whether the shed has room is another question.</summary>
    public static void PressStore(Islander player, Entity building)
    {
        player.Get<IBuildingSelection>().Select(building);
        player.Hand.RunFor(.6);
        player.Press(player.See<StoreBuildingButton>());
    }

    /// <summary>
    /// The type picks the kind of row in the storage tab, a stored building or the slot for sale;
    /// the first one that turns up will do.
    /// </summary>
    static T? SeeStored<T>(Islander player) where T : UiNode
    {
        player.Hand.Press(Key.B);
        player.Press(player.See<ConstructionDialogLayout>()?.All<BuildingStorageTab>().FirstOrDefault());
        return player.SeeRow<T>(_ => true);
    }

    public static bool TryPlace(Islander player)
    {
        var count = player.Buildings.Count();
        player.Press(SeeStored<BuildingStorageItemView>(player));
        if (player.See<PlacementControls>() is not null) player.Hand.Press(Key.Enter);
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Buildings.Count() > count;
    }

    /// <summary>
    /// A stored building is not among the player's buildings, so no count can show that it is gone,
    /// and the result of the dialog has to.
    /// </summary>
    static bool TryClearOut(Islander player)
    {
        player.Press(SeeStored<BuildingStorageItemView>(player)?.FindControl("demolish"));
        return ConfirmDemolition(player);
    }

    /// <summary>
    /// Null once the storage research has no further level. The design must name a research for
    /// this inventory group, or reading its value throws.
    /// </summary>
    public static ResearchLevel? NextSlot(Islander player)
    {
        var shed = player.Design.InventoryGroups[InventoryGroupType.StoredBuildings].BuildingStorage;
        return player.Get<IResearchService>().TryGetNextResearchLevel(shed.ResearchToExpandStorage!.Value, out var next)
            ? next
            : null;
    }

    static bool TryBuySlot(Islander player)
    {
        player.Press(SeeStored<BuildingStorageBuySlotView>(player));
        player.Press(player.See<BuyExtraSlotDialog>()?.All<Button>().LastOrDefault());
        player.Press(player.See<SingleCostRewardConfirmationDialog>()?.Find<CostButton>());
        player.Hand.RunFor(1);
        player.LookUp();
        return true;
    }

    /// <summary>
    /// Looks for its own ornament, as the one stored before may not have found a place again.
    /// </summary>
    static bool TryDemolish(Islander player)
    {
        if (FindOrnament(player) is not { } ornament) return false;
        player.Get<IBuildingSelection>().Select(ornament);
        player.Hand.RunFor(.6);
        player.Press(player.See<DestroyBuildingButton>());
        return ConfirmDemolition(player) && !ornament.Exists;
    }

    static bool ConfirmDemolition(Islander player)
    {
        var demolition = player.See<DemolitionDialog>();
        player.Press(demolition?.Find<DemolitionLayout>()?.Demolish);
        player.Press(player.See<ConfirmDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        // Completion is tested first, so that the result is read only when it is there. A dialog
        // that never showed gives false.
        return demolition is { Result.IsCompletedSuccessfully: true } && demolition.Result.Result;
    }
}
