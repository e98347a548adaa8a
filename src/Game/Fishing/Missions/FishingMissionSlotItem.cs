/*
 * Draws the cards of mission slots that can't be used yet, on a base card of fixed size that
 * carries the slot id. One card stands for a slot closed by level or by its predecessor and
 * explains itself when pressed. The other carries a price button, which opens a confirmation
 * dialog and passes the purchase to IFishingMissionService only after a yes. Both are created
 * blank and need one setup call to get their text or price.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Fishing.Missions;

/// <summary>The card of one mission slot, whatever its state.</summary>
abstract class FishingMissionSlotItem : Card
{
    /// <summary>
    /// FishingMissionSlotGroupDisplay works out its page width from ItemWidth, so the two change
    /// together.
    /// </summary>
    public const float ItemWidth = 516, ItemHeight = 144;

    protected FishingMissionSlotItem()
    {
        (Width, Height) = (ItemWidth, ItemHeight);
        Padding = new(18, 9);
    }

    public int SlotId { get; set; }
}

/// <summary>Locked by the player's level, or by the slot before it. A press says which.</summary>
sealed class LockedFishingMissionSlotItem : FishingMissionSlotItem
{
    readonly Localizer label = new();
    LocalizerParams reason = CreateText("missions.lockedByPrevious");

    public LockedFishingMissionSlotItem()
    {
        IsLocked = true;
        // The action reads the reason when pressed, not when the card is built, so it shows what
        // the last Set call stored.
        Add(new PressArea
        {
            Grow = 1, Action = () => Get<IFloatingTextService>().ShowText(this, reason),
            Children = [new Caption { Icon = "lock", IconSize = 66, Label = label }],
        });
    }

    /// <summary>
    /// Sets the label and the pressed text together, as does SetLockedByPreviousSlot, so that the
    /// two don't give different reasons.
    /// </summary>
    public void SetUnlockLevel(int level)
    {
        label.Shows = CreateText("unlock.level", level);
        reason = CreateText("missions.unlocksAtLevel", level);
    }

    public void SetLockedByPreviousSlot()
    {
        label.Shows = CreateText("missions.later");
        reason = CreateText("missions.lockedByPrevious");
    }
}

readonly record struct BuySlotCallbackData(int MarketBoatId, int MissionSlotId, ItemTransaction Cost);

/// <summary>The slot that the player can buy. Its button is deaf until the purchase is answered.</summary>
sealed class LockedByFeeFishingMissionSlotItem : FishingMissionSlotItem
{
    readonly PriceButton buy;
    /// <summary>
    /// Null until Setup, and a press before then does nothing.
    /// </summary>
    BuySlotCallbackData? purchase;

    public LockedByFeeFishingMissionSlotItem()
    {
        buy = new() { AlignY = Align.Center, ActionAsync = BuyAsync };
        var label = new Localizer("missions.buySlot") { Grow = 1, MaxLines = 2, AlignY = Align.Center };
        Add(new Row { Grow = 1, Spacing = 12, Children = [new IconView("unlock", 72), label, buy] });
    }

    public void Setup(BuySlotCallbackData slot)
    {
        purchase = slot;
        buy.Cost = slot.Cost;
    }

    /// <summary>
    /// The task lasts through both the dialog and the request. The purchase uses the same cost that
    /// the dialog showed.
    /// </summary>
    async Task BuyAsync()
    {
        if (purchase is not var (boat, slot, cost)) return;
        if (await Get<IUiStackingService>().AskAsync(new BuyMissionSlotDialog(cost)))
            await Get<IFishingMissionService>().BuyMissionSlotAsync(boat, slot, [cost]);
    }

    sealed class PriceButton : CostButton
    {
        /// <summary>
        /// A press only opens the question, so at that moment there is nothing to spend yet.
        /// </summary>
        protected override bool SpendsAtOnce => false;
    }
}

/// <summary>Asks before a slot is paid, and shows how much of that currency there is.</summary>
sealed class BuyMissionSlotDialog(ItemTransaction cost) : View<bool>
{
    public override bool HidesDialogsBehind => false;

    /// <summary>
    /// Nothing is bought in here: the button only completes the view with true, and the card that
    /// opened it sends the purchase.
    /// </summary>
    protected override void OnCreated() => Add(new DialogFrame
    {
        Icon = "unlock", Title = new Localizer("missions.buySlot"), Width = 840,
        Children =
        [
            new Localizer("missions.buySlot.text") { Margin = new(30, 9) },
            new InventoryDisplay(cost.Item) { AlignX = Align.Center },
            new CostButton { Cost = cost, AlignX = Align.Center, MinWidth = 270, Action = () => Complete(true) },
        ],
    });
}
