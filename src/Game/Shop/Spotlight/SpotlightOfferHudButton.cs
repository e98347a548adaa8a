/*
 * A HUD button that stands for either a payment offer or a running chain of offers. It starts
 * hidden; one of the two Setup methods fills it through Show, which makes it visible, and sets the
 * matching click action. Clear stops the timer and hides it, after which it can be set up again
 * for something else.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <summary>The picture of an offer or a chain above the time that it has left. Hidden while it is free.</summary>
sealed class SpotlightOfferHudButton : Button
{
    const float Side = 126;

    /// <summary>
    /// Takes 83 of the 126 units and sits at the top, which leaves the lower edge to the timer.
    /// </summary>
    readonly IconView icon = new(size: Side * .66f) { AlignY = Align.Start };
    readonly TimerDisplay timer = new() { Style = TextStyles.On(Palette.Green, 24), AlignY = Align.End, MaxLines = 1 };
    /// <summary>
    /// The tooltip's function reads this when it is called, so it names the current offer although
    /// the tooltip is made only once, in the constructor.
    /// </summary>
    string nameKey = "";

    public SpotlightOfferHudButton()
    {
        (Width, Height, Radius) = (Side, Side, 36);
        Padding = new(6, 6, 6, 15);
        Colors = Palette.Green;
        Active = false;
        Children = [icon, timer];
        Add(new ShopDialogClickedTracking(this, ShopClickOption.HudOffer));
        Add(new TooltipController(() =>
            new TooltipTitled(LocalizerParams.CreateText(nameKey), LocalizerParams.CreateText("spotlight.tooltip"))));
    }

    /// <summary>For a pair, the cheaper offer: the dialog finds the other.</summary>
    public void Setup(PaymentOfferPackage package)
    {
        var offer = package.OfferBalancingAsset;
        Show(offer.DisplayOptions.SpotlightOfferOptions.HudIconReference, offer.OfferNameKey(package.SpecificationId),
            package.EndTimestamp);
        // An offer without an end has a timestamp that is already past by this test, so the button
        // shows its picture with no time. A chain takes its end from the event run and shows it in
        // any case.
        timer.Active = Get<ITimeService>().CurrentUtcTimestampInt < package.EndTimestamp;
        ActionAsync = () => Get<IPaymentDialogService>().ShowOfferAsync(package);
    }

    public void Setup(EventParam run, ChainOfferType chain)
    {
        Show(chain.Icon, chain.TitleLocalizationKey, run.EndTime);
        timer.Active = true;
        ActionAsync = () => Get<IChainOfferService>().ShowChainOfferDialogAsync(new(run, chain));
    }

    public void Clear()
    {
        // The counterpart to the start in Show. Picture, name and action stay as they are until
        // the next Setup replaces them.
        timer.StopTimerTextUpdates();
        Active = false;
    }

    void Show(string picture, string name, int end)
    {
        icon.Icon = picture;
        nameKey = name;
        timer.StartTimerTextUpdates(end);
        Active = true;
    }
}
