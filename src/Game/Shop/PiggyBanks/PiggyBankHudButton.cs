/*
 * Shows the bank on the HUD as a pig whose picture, label and movement follow the fill. Gains
 * arrive as events and add up in queuedInventoryChangeAmount; they fly at once while the button is
 * in sight and otherwise wait for Show. PiggyBankAnimatedGridElement decides which it is, by
 * watching the rail and calling Show and Hide. After a flight the label takes the bank's current
 * progress instead of adding the gain, so it can't drift away from the bank.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Shop.PiggyBanks;

/// <summary>The pig above what it holds. New gems fly into it.</summary>
sealed class PiggyBankHudButton : Button
{
    const float Side = 126;

    readonly IconView icon = new(size: Side * .68f) { AlignY = Align.Start };
    readonly LocalizerNumberAnimator amount = new() { Style = TextStyles.On(Palette.Blue, 27), AlignY = Align.End };
    readonly Localizer full = new("piggyBank.full") { Style = TextStyles.On(Palette.Blue, 27), AlignY = Align.End };
    readonly TimelinePlayer timeline = new();
    readonly FlashTrigger flash = new();
    /// <summary>
    /// Gains that no flight has taken yet. Between calls it is never below zero.
    /// </summary>
    long queuedInventoryChangeAmount;
    bool isShowing;

    public PiggyBankHudButton()
    {
        (Width, Height, Radius) = (Side, Side, 36);
        Padding = new(6, 3, 6, 12);
        Children = [icon, amount, full];
        Components = [timeline, flash];
        Add(new TooltipController(() => new TooltipTitled(
            LocalizerParams.CreateText("events.piggyBank"),
            LocalizerParams.CreateText("events.piggyBank.description"))));
        ActionAsync = () => Bank.OpenPiggyBankDialogAsync();
    }

    IPiggyBankService Bank => Get<IPiggyBankService>();

    /// <summary>What was gained while it was out of sight flies in now, all at once.</summary>
    public void Show()
    {
        isShowing = true;
        ShowFillAnimationInBackground();
    }

    public void Hide() => isShowing = false;

    /// <summary>It also listens while it is switched off.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        ListenForLife<PiggyBankUpdatedEvent>(update => OnProgress(update.ProgressChange));
        ListenForLife<PiggyBankFillTypeChangedEvent>(_ => ShowFill());
        ListenForLife<EventSeenEvent>(seen =>
        {
            if (Get<IBalancingDataService>().Current.IsPiggyBankEvent(seen.EventParam)) ShowFill();
        });
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The number may have changed while the button was off, so it is set without counting up.
        // Gains still queued fly later all the same, though the label already includes them.
        amount.SetValueWithoutAnimation(Bank.GetCurrentPiggyBankProgress());
        ShowFill();
        // At login the bank is known before its event.
        Listen<EventStartedEvent>(_ => ShowFill());
    }

    /// <summary>
    /// Ties the listener to the button's destruction and not to its being switched off, so gains
    /// are still counted while it is hidden.
    /// </summary>
    void ListenForLife<T>(Action<T> listener) where T : IGameEvent =>
        UntilDestroyed.Register(Stage.Events.AddListener(listener).Dispose);

    void ShowFill()
    {
        var fill = Bank.GetCurrentPiggyBankFillType();
        icon.Icon = PiggyBankPictures.Of(fill);
        full.Active = fill == PiggyBankFillType.Full;
        amount.Active = !full.Active;
        // The first match wins: a bank not yet seen hops every 3 seconds, even when full. Once
        // seen, an unfilled one gets no timeline, one past the milestone rattles every 8 seconds
        // and a full one every 3.
        timeline.Loop(!Bank.HasPiggyBankBeenSeen() ? ShopTimelines.Hop(icon, every: 3)
            : fill == PiggyBankFillType.None ? null
            : ShopTimelines.Rattle(icon, every: full.Active ? 3 : 8));
    }

    void OnProgress(int change)
    {
        queuedInventoryChangeAmount += change;
        // A loss is set against the queue first. With 12 queued, a change of -5 leaves 7 to fly; a
        // change of -20 gives -8, so the label jumps to the bank's value and the queue starts
        // again at 0.
        if (queuedInventoryChangeAmount < 1)
        {
            amount.SetValueWithoutAnimation(Bank.GetCurrentPiggyBankProgress());
            queuedInventoryChangeAmount = 0;
        }
        else if (isShowing) ShowFillAnimationInBackground();
    }

    void ShowFillAnimationInBackground() => InBackground(async () =>
    {
        var gained = queuedInventoryChangeAmount;
        // Emptied before the first await, so gains that arrive during the flight form a new queue
        // and nothing flies twice.
        queuedInventoryChangeAmount = 0;
        if (gained < 1 || Bank.PiggyBankGemResourceBalancingAsset is not { } gem) return;
        await Get<IFlyingRewardPelletService>().DropNonInventoryPelletAsync(
            gem.Icon, gained, Get<UiRoot>().WindowBounds.Center, WindowBounds.Center, default, PelletFlyData.Default);
        // The button may have been destroyed while the gems were flying.
        if (IsDestroyed) return;
        amount.SetValue(Bank.GetCurrentPiggyBankProgress());
        flash.StartFlashAnimation();
    });
}

/// <summary>Tells the button whether it is in sight: it may be switched off, or folded away in its rail.</summary>
sealed class PiggyBankAnimatedGridElement(PiggyBankHudButton button) : Component, IUpdated
{
    /// <summary>Until the rail has made room, the button has no place that a gem could fly to.</summary>
    const float SettleSeconds = .25f;

    float secondsInSight;

    public void Update(float delta)
    {
        // Calls Show once for each time in sight, in the frame that crosses the limit. With frames
        // of .1 seconds the sum goes .1, .2, .3, and Show comes at the third; after that the sum
        // stays put until Leave resets it.
        if (button.Parent is UiNode { Interactable: false }) Leave();
        else if (secondsInSight < SettleSeconds && (secondsInSight += delta) >= SettleSeconds) button.Show();
    }

    /// <summary>
    /// No updates come while it is switched off, so leaving has to be reported here.
    /// </summary>
    protected override void OnDisabled() => Leave();

    void Leave()
    {
        secondsInSight = 0;
        button.Hide();
    }
}
