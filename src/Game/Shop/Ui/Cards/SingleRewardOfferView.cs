/*
 * Shows one single-reward offer as a card and sends a press anywhere on it to its buy button. The
 * list reuses the cell, so Fill sets each changing part again, by way of ShowReward and ShowPrice.
 * ShowColors stands apart because the price's colors also depend on what the player owns, and it
 * runs again whenever the inventory changes. A ghost entry hides the card but keeps its place in
 * the list.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>A card with one reward: its picture beside its name and amount, and the price below.</summary>
sealed class SingleRewardOfferView : ListCell<ASingleRewardOfferViewDataEntry>, IClickable
{
    readonly ItemIcon picture = new(size: 126);
    readonly Localizer title = new() { MaxLines = 2 }, price = new() { MaxLines = 1 };
    readonly Localizer remaining = new() { Style = new(25, Palette.White) { Align = TextAlign.Center } };
    readonly Localizer amount = new() { Style = TextStyles.Number with { Size = 39 }, MaxLines = 1 };
    readonly StrikeThroughLabel formerAmount = new();
    readonly BonusSticker sticker = new() { Margin = new(-6, -6, 0, 0) };
    readonly RandomResourceContainerInfoButton chances = new()
    {
        Width = 54, Height = 54, Padding = new(0, 0, 0, 6), AlignX = Align.Start, AlignY = Align.End,
        Margin = new(-12, 0, 0, -12), Label = "i",
    };
    readonly Button buy = new() { Height = 72 };
    readonly Badge remainingBadge;
    readonly Card card;

    public SingleRewardOfferView()
    {
        Width = 411;
        buy.Label = price;
        // Reads Item at the press and not at construction, because the cell is given other entries
        // over time. An entry that isn't an offer does nothing.
        buy.ActionAsync = () => (Item as SingleRewardOfferViewData)?.OnClicked() ?? Task.CompletedTask;
        remainingBadge = new(remaining) { Margin = new(0, -15, -15, 0) };
        var stage = new CardStage(picture) { Width = 174, Height = null, Children = [remainingBadge, chances] };
        var words = new Column { Grow = 1, Gather = Align.Center, Children = [title, formerAmount, amount] };
        card = new() { Children = [new Row { Grow = 1, Spacing = 12, Children = [stage, words] }, buy] };
        Children = [card, sticker];
    }

    /// <summary>The whole card presses its price.</summary>
    public void OnClick(PointerEvent pointer)
    {
        // A ghost's card is inactive, so a press on the empty place must not reach the button.
        if (card.Active) buy.OnClick(pointer);
    }

    /// <summary>
    /// Ghosts are left out, since Fill never set a price for them.
    /// </summary>
    protected override void OnEnabled() => Listen<InventoryChangedEvent>(_ =>
    {
        if (Item is SingleRewardOfferViewData { IsGhostData: false } offer) ShowColors(offer);
    });

    protected override void Fill(ASingleRewardOfferViewDataEntry entry)
    {
        // An entry of another type is shown as a ghost, which leaves the place empty.
        var offer = entry as SingleRewardOfferViewData ?? SingleRewardOfferViewData.Ghost;
        card.Active = !offer.IsGhostData;
        // The sticker lies beside the card and not in it, so hiding the card doesn't hide it. It
        // has to be set before the return for ghosts, whose null hides it.
        sticker.Shows = offer.BadgeLocalizerParams;
        if (offer.IsGhostData) return;
        ShowReward(offer);
        ShowPrice(offer);
    }

    void ShowReward(SingleRewardOfferViewData offer)
    {
        picture.Item = offer.Reward.Item;
        // Comes after the item is set, so that the offer's own icon takes the place of the item's.
        // An empty one leaves the item's picture.
        if (offer.RewardIcon != "") picture.ShowIcon(offer.RewardIcon);
        title.Shows = LocalizerParams.CreateText(offer.TitleKey);
        amount.Shows = offer.Reward.Amount;
        formerAmount.Shows = offer.StrikeThroughRewardAmount is { } former ? (LocalizerParams)former : null;
        chances.Active = offer.RandomResourceRewardContainerId is not null;
        chances.SetRandomResourceContainerBalancingId(offer.RandomResourceRewardContainerId ?? default);
    }

    void ShowPrice(SingleRewardOfferViewData offer)
    {
        price.Shows = offer.CostAmountParam;
        buy.Icon = offer.CostIcon;
        ShowColors(offer);
        // Null means no limit that is told: the button works and there is no badge. With 2 left
        // both are on, and with 0 both are off, because a comparison of null with a number is
        // false.
        buy.IsAvailable = offer.RemainingPurchaseAmount is null or > 0;
        remainingBadge.Active = offer.RemainingPurchaseAmount > 0;
        remaining.Shows = LocalizerParams.CreateText("shop.remaining", offer.RemainingPurchaseAmount ?? 0);
        card.Tint = offer.ShowAsSoldOut ? Tint.Grey : Tint.None;
    }

    /// <summary>
    /// A sold-out offer is slate whatever it costs. Otherwise a price of 50 against 30 owned counts
    /// as lacking, which restyles the price and turns the button blue but doesn't disable it.
    /// Offers without a Cost, free or for money, never count as lacking and are colored by their
    /// cost type.
    /// </summary>
    void ShowColors(SingleRewardOfferViewData offer)
    {
        var isLacking = !offer.ShowAsSoldOut && offer.Cost is { } cost
            && Get<IPlayerInventoryService>().GetAmount(cost.Item) < cost.Amount;
        // Null takes the lacking style off again once the player has enough, or the cell shows
        // another offer.
        price.Style = isLacking ? TextStyles.Lacking(34) : null;
        buy.Colors = offer.ShowAsSoldOut ? Palette.Slate : isLacking ? Palette.Blue : offer.CostType switch
        {
            CostType.HardCurrency => Palette.Violet,
            CostType.Premium => Palette.Orange,
            CostType.Advertisement => Palette.Blue,
            _ => Palette.Green,
        };
    }
}
