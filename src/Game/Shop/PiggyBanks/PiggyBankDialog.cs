/*
 * Drives the sale of the piggy bank from the state of the bank service. OnEnabled reads the fill
 * type, then sets time, contents, price, buttons and animation. Depending on the fill, either
 * BuyButton is active, which hands the package to the offer service and completes the dialog, or
 * DisabledBuyButton, which names the milestone to reach. If the event ends while the dialog is
 * open, the time display alone is renewed.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.PiggyBanks;

/// <summary>Shows how full the bank is, and sells it.</summary>
sealed class PiggyBankDialog : View<bool>
{
    readonly PiggyBankDialogLayout layout = new();
    readonly Localizer buyText = new() { MaxLines = 1 }, disabledBuyText = new() { MaxLines = 1 };
    readonly TimelinePlayer timeline = new();
    /// <summary>
    /// Set by ShowPrice. While it is null, Buy does nothing and Track leaves out the loaded view.
    /// </summary>
    PaymentOfferPackage? package;

    public PiggyBankDialog()
    {
        layout.BuyButton.Label = buyText;
        layout.BuyButton.Action = Buy;
        layout.DisabledBuyButton.Label = disabledBuyText;
        layout.DisabledBuyButton.Action = ShowHint;
        layout.InfoButton.ActionAsync = () => Get<IUiStackingService>().AskAsync(new PiggyBankInfoDialog());
        Add(layout);
        Add(timeline);
    }

    IPiggyBankService Bank => Get<IPiggyBankService>();

    /// <summary>
    /// Asked of the bank at each read, so null has to be handled each time.
    /// </summary>
    PiggyBankContent? Content => Bank.TryGetCurrentPiggyBankContent(out var content) ? content : null;

    DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>
    /// The end second itself no longer counts as running.
    /// </summary>
    bool IsEventRunning => Get<ITimeService>().CurrentUtcTimestampInt < Bank.GetCurrentPiggyBankEndTimestamp();

    protected override void OnEnabled()
    {
        var fill = Bank.GetCurrentPiggyBankFillType();
        // Relies on the enum's order: FirstMilestone and the types above it can be bought.
        var canBuy = fill >= PiggyBankFillType.FirstMilestone;
        ShowTime();
        ShowContent(fill);
        // Has to run before Track, which reports the package found here.
        ShowPrice(fill);
        layout.BuyButton.Active = canBuy;
        layout.DisabledBuyButton.Active = !canBuy;
        var mood = canBuy && IsEventRunning ? CharacterEmotion.Happy : CharacterEmotion.Default;
        layout.Pim.PlaySkeletonAnimation(mood, loop: true);
        timeline.Loop(canBuy ? ShopTimelines.Rattle(layout.Pig, every: fill == PiggyBankFillType.Full ? 2 : 4) : null);
        Track();
        Listen<EventEndedEvent>(ended =>
        {
            if (Design.IsPiggyBankEvent(ended.EventParam)) ShowTime();
        });
    }

    void Track()
    {
        var tracking = Get<IShopTrackingService>();
        tracking.ShopClicked(IsEventRunning ? ShopClickOption.PiggyBank : ShopClickOption.ForcedOffer);
        if (package is not null) tracking.ViewLoaded(package);
    }

    void ShowTime()
    {
        layout.Timer.Active = IsEventRunning;
        layout.LastChance.Shows = IsEventRunning ? null : LocalizerParams.CreateText("piggyBank.lastChance");
        if (IsEventRunning) layout.Timer.UpdateTimerDisplay(Bank.GetCurrentPiggyBankEndTimestamp());
        else layout.Timer.StopTimerUpdates();
    }

    void ShowContent(PiggyBankFillType fill)
    {
        var (content, progress) = (Content, Bank.GetCurrentPiggyBankProgress());
        layout.Pig.Icon = PiggyBankPictures.Of(fill);
        layout.Amount.Shows = progress;
        layout.Gems.Shows = new(Design.Constants.HardCurrency, progress);
        // With a milestone at 100 and a most of 250, a progress of 130 is set against 0 to 100
        // here and 100 to 250 below. Without content the fallbacks of 1 keep the ranges from being
        // empty.
        layout.FirstBar.Show(progress, 0, content?.MilestoneThreshold ?? 1);
        layout.SecondBar.Show(progress, content?.MilestoneThreshold ?? 0, content?.MaxHC ?? 1);
        layout.Description.Shows =
            LocalizerParams.CreateText($"piggyBank.about.{fill}", content?.MilestoneThreshold ?? 0);
        // Checked late, so that picture, amount and bars are set even without content; milestone,
        // most and rewards keep what they showed.
        if (content is null)
        {
            Log.Error<PiggyBankDialog>("Could not find piggy bank rewards!");
            return;
        }
        layout.Milestone.Shows = content.MilestoneThreshold;
        layout.Most.Shows = content.MaxHC;
        layout.Rewards.ShowRewardsWithoutPositiveKey(content.Rewards);
    }

    void ShowPrice(PiggyBankFillType fill)
    {
        var words = LocalizerParams.CreateText($"piggyBank.buy.{fill}");
        // Both buttons get the same text. The out value renews the field at each call, also when
        // no package is found.
        buyText.Shows = disabledBuyText.Shows = Bank.TryGetCurrentPiggyBankPaymentOfferPackage(out package)
            ? LocalizerParams.CreateText(
                "piggyBank.price", words,
                LocalizerParams.CreateUnlocalizedPlainText(package.PaymentPackage.PriceFormatted))
            : words;
    }

    /// <summary>The purchase goes on without the dialog.</summary>
    void Buy()
    {
        if (package is null) return;
        // Asked at the click because the bank may have ended since the dialog opened.
        if (!Bank.HasActivePiggyBank())
        {
            Get<IFloatingTextService>().ShowText(layout.BuyButton, LocalizerParams.CreateText("piggyBank.tooLate"));
            return;
        }
        Get<IPaymentOfferService>().PurchaseOffer(package);
        Complete(true);
    }

    void ShowHint()
    {
        // Without content there is no milestone to name, so the tap shows nothing.
        if (Content is { } content)
            Get<IFloatingTextService>().ShowText(
                layout.DisabledBuyButton, LocalizerParams.CreateText("piggyBank.hint", content.MilestoneThreshold));
    }
}
