/*
 * Tall shop cards for bundles and for the season pass. The base class builds the name, the picture
 * stage and the buy button, and its SetData fills them. Each subclass places the button in its own
 * layout, checks in SetData that the data is of its type, and only then calls the base and fills
 * in the rest. Cards can be given new data again and again, so SetData must also reset what the
 * data before has set.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>A tall card: a name, a picture in the sun, what the kind of card adds, and the price.</summary>
public abstract class ASpecialOfferView : Card
{
    readonly Localizer name = new() { Style = TextStyles.Heading, MaxLines = 1 }, price = new() { MaxLines = 1 };
    readonly IconView picture;

    protected ASpecialOfferView(float pictureSize = 180)
    {
        picture = new(size: pictureSize);
        Buy.Label = price;
        PictureStage = new(new SunRays(pictureSize + 30) { Align = Align.Center })
        {
            Grow = 1, Height = null, MinHeight = pictureSize + 48, Children = [picture],
        };
        Children = [name, PictureStage];
    }

    protected CardStage PictureStage { get; }

    /// <summary>
    /// Made here but not placed by this class, so a subclass that leaves it out of its children
    /// shows no price.
    /// </summary>
    protected Button Buy { get; } = new() { Colors = Palette.Orange, Height = 84, Grow = 1 };

    /// <summary>
    /// Fills only the shared parts. Overrides call it after their type check, so that data of the
    /// wrong type changes none of them.
    /// </summary>
    public virtual void SetData(ASpecialRewardOfferViewData data)
    {
        name.Shows = data.OfferNameParam;
        picture.Icon = data.OfferImage;
        price.Shows = data.CostAmountParam;
    }
}

/// <summary>A bundle, with its time, its bonus and all that it holds.</summary>
public sealed class SpecialRewardOfferView : ASpecialOfferView
{
    readonly TimerDisplayHolder timer = new();
    readonly Localizer discount = new() { Style = TextStyles.Lacking(30) };
    readonly Localizer rewardTitle = new() { Style = TextStyles.Tinted(Palette.Violet, 36), MaxLines = 1 };
    readonly BonusSticker bonus = new();
    readonly RewardViewScroller rewards = new(spacing: 0);
    readonly StrikeThroughLabel formerPrice = new();
    readonly Row banner;
    readonly Panel tray;

    /// <summary>
    /// The list's cell creates its view through a new() constraint, which a constructor with an
    /// optional parameter wouldn't meet.
    /// </summary>
    public SpecialRewardOfferView() : this(pictureSize: 180) { }

    public SpecialRewardOfferView(float pictureSize) : base(pictureSize)
    {
        banner = new() { Spacing = 12, AlignX = Align.Center, AlignY = Align.End, Children = [timer, discount] };
        PictureStage.Add(banner);
        PictureStage.Add(bonus);
        Children =
        [
            rewardTitle,
            tray = new() { Style = Plates.Tray with { Radius = 27 }, Children = [rewards] },
            new Row { Spacing = 12, Children = [formerPrice, Buy] },
        ];
    }

    public override void SetData(ASpecialRewardOfferViewData data)
    {
        // Data of another type is logged and the card keeps what it showed before.
        if (data is not SpecialRewardOfferViewData bundle)
        {
            Log.Error<SpecialRewardOfferView>(
                $"Tried to set invalid data type {data.GetType()} on {nameof(SpecialRewardOfferView)}");
            return;
        }
        base.SetData(data);
        timer.EndTimestamp = bundle.EndTimeStamp;
        banner.Active = bundle.HasBanner;
        discount.Shows = bundle.DiscountParam;
        // A plain Localizer has to be hidden by hand, whereas the struck-out price and the bonus
        // sticker hide themselves when they are given null.
        discount.Active = bundle.DiscountParam is not null;
        rewardTitle.Shows = bundle.RewardTitleParam;
        rewards.Items = bundle.Rewards;
        // Without rewards the tray would be left as an empty plate.
        tray.Active = bundle.Rewards.Count > 0;
        formerPrice.Shows = bundle.StrikeThroughCostAmountLocalizerParam;
        bonus.Shows = bundle.BonusBadgeLocalizerParam;
        // Set in both cases, so a card that was grey for a sold-out bundle gets its color back
        // with the next one.
        Tint = bundle.IsSoldOut ? Tint.Grey : Tint.None;
        Buy.IsAvailable = !bundle.IsSoldOut;
        // Assigned and not added, so the button drops the bundle it had before. A bundle without a
        // callback makes the press do nothing.
        Buy.Action = () => bundle.OnClicked?.Invoke();
    }
}

/// <summary>The season pass. Its button leads to the dialog that explains and sells it.</summary>
public sealed class SeasonPassSpecialOfferView : ASpecialOfferView
{
    public SeasonPassSpecialOfferView() =>
        Children = [new Localizer("shop.seasonPass") { Margin = new(9, 18) }, new Row { Children = [Buy] }];

    public override void SetData(ASpecialRewardOfferViewData data)
    {
        // Set before the check, so data of the wrong type hides this card, unlike the bundle's,
        // and the next season pass brings it back.
        Active = data is SeasonPassSpecialOfferViewData;
        if (data is not SeasonPassSpecialOfferViewData pass)
        {
            Log.Error<SeasonPassSpecialOfferView>(
                $"Tried to set data of type {data.GetType()} on {nameof(SeasonPassSpecialOfferView)}");
            return;
        }
        base.SetData(data);
        // Replaces the callback of the pass shown before. The button awaits it as a task, where
        // the bundle's uses a plain action.
        Buy.ActionAsync = pass.ClickCallback;
    }
}
