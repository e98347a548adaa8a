/*
 * Draws one step of a chain as a card with its rewards, its price button and a mark for what is
 * already taken. Setup can be called again and again and resets the whole look from the given
 * data, including what the unlock animation or a tap left behind. A tap shows the step as taken
 * and hands its id and view type to the callback set by the dialog. The view itself never learns
 * the outcome; it waits for the next Setup.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Chains;

/// <summary>One step of a chain: its best reward in the sun, the others below, and what it costs.</summary>
sealed class ChainOfferView : UiNode
{
    const float DelayBeforeShowingUnlockAnimation = 1;

    /// <summary>Paler than what can be had now, and still tempting.</summary>
    const float GreynessOfLocked = .3f;

    readonly ItemDisplay highlight = new(size: 156);
    readonly RewardViewScroller rewards = new(spacing: 0);
    readonly SunRays rays = new(240) { Align = Align.Center };
    readonly BonusSticker badge = new() { Margin = new(-3, -12, 0, 0) };
    readonly Localizer price = new() { MaxLines = 1 };
    readonly Button buy = new() { Height = 84, Padding = new(12, 6, 12, 12) };
    readonly IconView padlock = new("lock", 63)
    {
        AlignX = Align.End, AlignY = Align.Start, Margin = new(0, -30, 0, 0),
    };
    readonly OwnedLabel taken = new("chain.taken");
    readonly UiNode buying, goods;
    readonly Card card;
    ChainOfferViewData shown = ChainOfferViewData.Empty;
    Func<int, ChainOfferViewType, Task>? purchaseButtonCallback;

    /// <param name="isFirst">No arrow leads to it.</param>
    public ChainOfferView(bool isFirst)
    {
        Width = 270;
        buy.Label = price;
        buy.ActionAsync = OnButtonClickedAsync;
        // The padlock sits beside the button in one node, so both vanish together when ShowTaken
        // swaps that node for the taken label.
        buying = new() { Children = [buy, padlock] };
        goods = new Column
        {
            Spacing = 9,
            Children =
                [new CardStage(rays) { Height = 270, Margin = new(6, 6, 6, 0), Children = [highlight] }, rewards],
        };
        card = new()
        {
            Padding = new(9, 9, 9, 18), Spacing = 18,
            Children = [goods, new UiNode { Height = 84, Margin = new(6, 0), Children = [buying, taken] }],
        };
        // The negative left margin pulls the arrow out of the card towards the step before it.
        var arrow = new Panel
        {
            Style = Plates.Pill with { Colors = Palette.Orange }, Width = 57, Height = 57, Active = !isFirst,
            Align = Align.Start, Margin = new(-36, 123, 0, 0),
            Children = [new SignView(SignShape.Right, Palette.Orange, 33)],
        };
        Children = [card, arrow, badge];
    }

    public void SetPurchaseButtonCallback(Func<int, ChainOfferViewType, Task> buyAsync) =>
        purchaseButtonCallback = buyAsync;

    public void Setup(ChainOfferViewData data)
    {
        // This has to come first, since ShowTaken below reads the view type from the field.
        shown = data;
        highlight.Shows = data.HighlightReward;
        rewards.Items = data.DefaultRewards;
        badge.Shows = data.BadgeLocalizerParams;
        padlock.Active = !data.CanBePurchased;
        // The unlock animation shrinks the padlock to 0, and without this reset a reused card
        // would show none when locked.
        padlock.Scale = new(1);
        rays.Active = card.IsChosen = buy.Interactable = data.CanBePurchased;
        ShowTaken(data.State == ChainOfferState.AlreadyPurchased);
        // A step that can be bought has greyness 0 on both button and goods. A locked one has 1 on
        // the button but .3 on the goods, and a taken one has 1 on both.
        buy.Tint = Tint.None with { Greyness = data.CanBePurchased ? 0 : 1 };
        goods.Tint = data.State == ChainOfferState.Locked ? Tint.None with { Greyness = GreynessOfLocked } : buy.Tint;
        ShowPrice(data);
    }

    /// <param name="cancellation">The dialog's: it is enabled before its cards are.</param>
    public async Task PlayUnlockAnimationAsync(CancellationToken cancellation)
    {
        // The token covers only this wait: cancelling it here keeps the sound and the tweens from
        // starting, while tweens under way don't look at it.
        await Stage.Loop.Delay(DelayBeforeShowingUnlockAnimation, cancellation);
        Get<IAudioService>().Play("unlock");
        await Tween.Scale(padlock, 1.5f, .15f).Ended;
        // Not awaited, so the card's punch runs while the padlock shrinks. The method ends with
        // the shrinking.
        _ = Tween.PunchScale(this, new(.08f), .4f);
        await Tween.Scale(padlock, 0, .2f, Ease.InQuad).Ended;
    }

    void ShowPrice(ChainOfferViewData data)
    {
        var design = Get<IBalancingDataService>().Current;
        var icon = "";
        if (data.ResourceCost is { } cost)
            InventoryIconHelper.TryGetAssetReferenceForInventoryItem(design, cost.Item, out icon);
        buy.Icon = icon;
        // The view type decides first: payments are orange, costs in hard currency violet, and
        // everything else green, free steps included.
        buy.Colors = data.ViewType == ChainOfferViewType.Offer ? Palette.Orange
            : data.ResourceCost?.Item == design.Constants.HardCurrency ? Palette.Violet
            : Palette.Green;
        // A resource cost comes before a cost text, and a step with neither is shown as free.
        price.Shows = data.ResourceCost is { Amount: var amount }
            ? amount
            : data.CostTextLocalizerParams ?? LocalizerParams.CreateText("shop.free");
    }

    void ShowTaken(bool isTaken)
    {
        taken.Active = isTaken;
        // With an unknown view type, as in ChainOfferViewData.Empty, neither the button nor the
        // padlock is shown.
        buying.Active = !isTaken && shown.ViewType != ChainOfferViewType.Unknown;
    }

    /// <summary>It looks taken at once, until the dialog sets it up again.</summary>
    Task OnButtonClickedAsync()
    {
        // Swapping the button away before the callback runs keeps a second tap from starting
        // another purchase of this step.
        ShowTaken(true);
        return purchaseButtonCallback?.Invoke(shown.Id, shown.ViewType) ?? Task.CompletedTask;
    }
}
