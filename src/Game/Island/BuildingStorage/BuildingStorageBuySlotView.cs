/*
 * Draws the card that sells the next storage slot, and opens BuyExtraSlotDialog when it is
 * pressed. Fill asks Locked whether the footer shows a price or the obstacle, and BuyAsync asks it
 * again at the press. The purchase itself is left to the dialog.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>The last entry of the storage list: one more slot, for coins or for gems.</summary>
sealed class BuildingStorageBuySlotView : ListCell<BuildingStorageItemData>
{
    public BuildingStorageBuySlotView() => Width = 285;

    protected override void Fill(BuildingStorageItemData item)
    {
        // The scroller sends the two expansion kinds here, and BuildingStorageEntries gives those
        // their slot data.
        var slot = item.BuildingStorageBuySlotData!;
        var picture = new CardStage(new IconView(slot.Storage.Icon, 138) { Align = Align.Center })
        {
            Children = [new Badge(new Localizer("bonus.more", 1))],
        };
        var name = new Localizer(slot.Storage.TextKey("buySlot")) { Style = TextStyles.Heading, Grow = 1 };
        var obstacle = Locked(slot);
        // The card shows only the first cost; BuyExtraSlotDialog lists the others.
        var footer = obstacle is null ? Price(slot.ResearchRequirements[0], item) : Footer(
            Plates.LockedReason, TextStyles.Body, new Localizer { Shows = obstacle.Label, MaxLines = 1 });
        // A cell can be filled more than once, so the former card must go first or the cards would
        // pile up.
        DestroyChildren();
        Add(new PressArea
        {
            ActionAsync = () => BuyAsync(slot),
            Children = [new Card { Children = [picture, name, footer], IsLocked = obstacle is not null }],
        });
    }

    Panel Price(ItemTransaction cost, BuildingStorageItemData item)
    {
        // The kind was set from this same first cost: coins give green, another item violet.
        var isPremium = item.BuildingScrollerItemType == BuildingScrollerItemType.StorageExpansionHc;
        var colors = isPremium ? Palette.Violet : Palette.Green;
        return Footer(Plates.Button(colors, 30), TextStyles.On(colors, 30),
            new ItemAmountDisplay(cost, 45) { LackingStyle = TextStyles.Lacking(30) });
    }

    static Panel Footer(PlateStyle style, TextStyle text, UiNode content) => new()
    {
        Style = style, TextStyle = text, BlocksPointer = false, Height = 78, Padding = new(12, 6, 12, 12),
        Children = [content],
    };

    async Task BuyAsync(BuildingStorageBuySlotData slot)
    {
        // The card shows how things stood at Fill. The player may have met the requirement since,
        // so the press checks anew.
        if (Locked(slot) is { } reason) reason.Tell(this);
        else await Get<IUiStackingService>().AskAsync(new BuyExtraSlotDialog(slot));
    }

    /// <summary>
    /// Null means the slot may be bought. The requirements are those of the research as a whole,
    /// not of its next level.
    /// </summary>
    UnavailableReason? Locked(BuildingStorageBuySlotData slot)
    {
        var design = Get<IBalancingDataService>().Current;
        return UnavailableReason.Of(design, design.Researches[slot.ResearchId].Requirements, Get<IPlayerFacts>());
    }
}
