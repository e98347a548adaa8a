/*
 * Lays out an offer as a card: up to two heroes on a stage with sun rays, a tray with the other
 * rewards, then the former price beside the buy button. The constructor builds the nodes once, and
 * SetData fills them from a finished data record. SetData can be called again at any refresh,
 * because it sets each changing part even when there is nothing to show in it.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <summary>A card with one or two rewards large in the sun, the others below, and the price.</summary>
sealed class HeroRewardOfferView : Card
{
    readonly HeroDisplay first = new(228), second = new(156);
    readonly BonusSticker bonus = new(), discount = new();
    readonly RewardViewScroller rewards = new();
    readonly StrikeThroughLabel formerPrice = new();
    readonly Localizer price = new() { MaxLines = 1 };
    readonly Button buy = new() { Colors = Palette.Orange, Height = 84, Grow = 1 };
    readonly Panel tray;

    public HeroRewardOfferView()
    {
        // The label is the price node itself, so SetData changes the button's text by writing to
        // price.
        buy.Label = price;
        tray = new() { Style = Plates.Tray with { Radius = 27 }, Children = [rewards] };
        var heroes = new Row { Gather = Align.Center, Spacing = 6, Children = [first, second] };
        Spacing = 15;
        Children =
        [
            new CardStage(new SunRays(315) { Align = Align.Center })
            {
                // Without a fixed height the stage takes at least 336 and grows into the room that
                // the card has left.
                Height = null, MinHeight = 336, Grow = 1, Children = [heroes, bonus, discount],
            },
            tray,
            new Row { Spacing = 12, Children = [formerPrice, buy] },
        ];
    }

    public void SetData(HeroRewardOfferViewData data)
    {
        first.Show(data.FirstHeroReward, data.IsSoldOut);
        second.Show(data.SecondHeroReward, data.IsSoldOut);
        rewards.Items = data.NonHeroRewards;
        tray.Active = data.NonHeroRewards.Count > 0;
        price.Shows = data.CostAmountParam;
        formerPrice.Shows = data.StrikeThroughCostAmountLocalizerParam;
        bonus.Shows = data.BonusBadgeLocalizerParam;
        discount.Shows = data.PercentageDiscountBadgeLocalizerParam;
        // A sold-out card keeps its contents but turns grey and its button is blocked. Both lines
        // also undo this when later data is available again.
        Tint = data.IsSoldOut ? Tint.Grey : Tint.None;
        buy.IsAvailable = !data.IsSoldOut;
        buy.Action = data.OnClicked;
    }

    sealed class HeroDisplay(float size) : ItemDisplay(size: size)
    {
        const float AmountSize = 54;

        public void Show(HeroReward? hero, bool isSoldOut)
        {
            // A hero with a reward shows icon, amount and item. One whose Reward is null shows its
            // icon only. Without a hero the display ends up hidden by the last line.
            if (hero?.Reward is { } reward) SetupAsInventoryItem(hero.Icon, reward.Amount, reward.Item, default);
            else Picture.ShowIcon(hero?.Icon ?? "");
            var style = TextStyles.On(Palette.Ink, AmountSize);
            Amount.Style = isSoldOut ? style : style with { Color = Palette.Orange.Top };
            Active = hero is not null;
        }
    }
}
