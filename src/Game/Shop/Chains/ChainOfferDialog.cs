/*
 * Shows the steps of one chain as a row of cards and sells the step that the player's position has
 * reached. SetupInBackground fills the heading and timer, waits for missing offers, then ShowSteps
 * turns the place held by the chain service into cards. A purchase goes from a card's button
 * through PurchaseAsync to that service, and progress comes back as an event, not as a result. The
 * event leads to CheckForDialogUpdatesInBackground, which looks up the running event again, plays
 * the unlocking and sets everything up anew. Where nothing moved, RestoreButtons draws the cards
 * again.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Chains;

/// <summary>The steps of a chain in a row. It follows the player's position, and closes with the event.</summary>
sealed class ChainOfferDialog : View<bool>
{
    readonly Localizer title = new(), info = new("chain.info") { Style = TextStyles.Heading, MaxLines = 2 };
    readonly TimerDisplayHolder timer = new() { AlignY = Align.Center };
    /// <summary>
    /// The cards are made once, inactive, and reused by each ShowSteps. Only index 0 is built as
    /// the first, so only it goes without an arrow.
    /// </summary>
    readonly ChainOfferView[] views =
        [.. Enumerable.Range(0, ChainOfferType.MaxSteps).Select(i => new ChainOfferView(i == 0) { Active = false })];
    ChainOfferData data;
    /// <summary>
    /// The place the cards were last drawn from, or null if the service had none for this event.
    /// Comparing it with Current tells whether a purchase moved the chain.
    /// </summary>
    ChainOfferParam? shown;
    /// <summary>
    /// isSetUp keeps OnEnabled from repeating a setup, and isAsking holds RestoreButtons back while
    /// a purchase is being awaited.
    /// </summary>
    bool isSetUp, isAsking;

    public ChainOfferDialog(ChainOfferData chain)
    {
        data = chain;
        foreach (var view in views) view.SetPurchaseButtonCallback(PurchaseAsync);
        var pim = new CharacterInstance(Character.Pim, CharacterAppearanceType.PortraitRounded, CharacterEmotion.Happy)
        {
            Width = 126, Height = 126,
        };
        Add(new DialogFrame
        {
            Icon = chain.ChainOfferBalancingAsset.Icon, Title = title, Width = 1803,
            Children =
            [
                new Row { Spacing = 24, Gather = Align.Center, Children = [pim, info, timer] },
                new Panel
                {
                    Style = Plates.Tray, Padding = new(18, 24), MinHeight = 588,
                    Children = [new Row { Spacing = 15, Gather = Align.Center, Children = [.. views] }],
                },
                new Localizer("spotlight.noMoney") { Style = TextStyles.Soft },
            ],
        });
    }

    IChainOfferService Chains => Get<IChainOfferService>();

    /// <summary>
    /// Null both when no chain event is active for the player and when the known place belongs to
    /// another event.
    /// </summary>
    ChainOfferParam? Current =>
        Chains.TryGetActiveChainOfferEventParam(out var run) && Chains.TryGetChainOfferParamForEvent(run, out var place)
            ? place
            : null;

    public void SetupInBackground(ChainOfferData chain) => InBackground(async () =>
    {
        data = chain;
        isSetUp = true;
        var type = chain.ChainOfferBalancingAsset;
        Get<IShopTrackingService>().ViewLoaded(type);
        Get<IShopTrackingService>().LoadGamePackage(type.GetTrackingInfo());
        timer.UpdateTimerDisplay(chain.EventParam.EndTime);
        title.Shows = LocalizerParams.CreateText(type.TitleLocalizationKey);
        // The cards need active packages for their offers, so drawing waits for this. The dialog
        // may be destroyed in the meantime, hence the check after it.
        await Chains.UpdateOffersIfNeededAsync(chain);
        if (!IsDestroyed) ShowSteps();
    });

    protected override void OnEnabled()
    {
        Listen<ChainOffersUpdatedEvent>(update =>
            CheckForDialogUpdatesInBackground(update.PreviousChainOfferParam, update.NewChainOfferParam));
        Listen<EventEndedEvent>(ended =>
        {
            // The event that ended may be of another kind, so the dialog closes only if no chain
            // event is active any more.
            if (!Chains.TryGetActiveChainOfferEventParam(out _)) CompleteWithDefault();
        });
        Listen<PaymentFailedEvent>(_ =>
        {
            // Passing the same place twice means that no position changed: the cards are set up
            // again without an unlock animation.
            if (Current is { } place) CheckForDialogUpdatesInBackground(place, place);
            else CompleteWithDefault();
        });
        if (!isSetUp) SetupInBackground(data);
    }

    protected override void OnUncovered()
    {
        if (Equals(shown, Current)) RestoreButtons();
    }

    void ShowSteps()
    {
        var type = data.ChainOfferBalancingAsset;
        List<ChainOfferViewData> steps = [];
        // This overwrites the field, also with null. Then no steps are filled in and all cards are
        // hidden below.
        if (Chains.TryGetChainOfferParamForEvent(data.EventParam, out shown))
            new ChainOfferViewDataFactory(Stage.Tools)
                .FillChainOfferViewData(type, shown.LevelBracketId, shown.Position, steps);
        if (steps.Count > views.Length)
            Log.Error<ChainOfferDialog>(
                $"Not enough views to display chain offers, expected: {steps.Count}, available: {views.Length}");
        UpdateInfoText(type);
        foreach (var (index, step) in steps.Index())
        {
            if (index < views.Length) views[index].Setup(step);
            else Log.Error<ChainOfferDialog>($"No view available at index {index}, total view length: {views.Length}");
        }
        // Cards are hidden as well as shown here: with 5 steps, indexes 0 to 4 are active and the
        // rest are not.
        foreach (var (index, view) in views.Index()) view.Active = index < steps.Count;
    }

    void UpdateInfoText(ChainOfferType type)
    {
        // The chain is complete once the position is past its last step: with a last ChainPosition
        // of 6, position 6 is still open and 7 is complete. This relies on the steps being sorted
        // by position.
        var isComplete = shown is not null && type.TryGetChainContent(shown.LevelBracketId, out var steps)
            && steps is [.., var last] && shown.Position > last.ChainPosition;
        info.Shows = LocalizerParams.CreateText(isComplete ? "chain.completed" : "chain.info");
    }

    void CheckForDialogUpdatesInBackground(ChainOfferParam? previous, ChainOfferParam? next) => InBackground(async () =>
    {
        if (!Chains.TryGetActiveChainOfferEventParam(out var run))
        {
            CompleteWithDefault();
            return;
        }
        if (!Chains.TryGetChainOfferBalancingForEvent(run, out var chain))
        {
            Log.Error<ChainOfferDialog>(
                $"Found no chain offer balancing for event {run.EventId}, balancingId: {run.BalancingId}");
            CompleteWithDefault();
            return;
        }
        // Positions count from 1 and cards from 0: going from 1 to 2 animates views[1], the card
        // of step 2. After the last step there may be no such card, or an inactive one, and the
        // animation is left out. It has to run before the new setup, which hides the padlock.
        if (previous is not null && next?.EventId == previous.EventId && next.Position != previous.Position
            && views.ElementAtOrDefault(next.Position - 1) is { Active: true } unlocked)
            await unlocked.PlayUnlockAnimationAsync(UntilDisabled);
        if (!IsDestroyed) SetupInBackground(new(run, chain));
    });

    async Task PurchaseAsync(int id, ChainOfferViewType viewType)
    {
        isAsking = true;
        // Disposing clears the flag even if the request throws, and does so before RestoreButtons
        // below, which does nothing while the flag is set.
        using (new DisposeAction(() => isAsking = false))
            await Get<IPlayerRequests>().TryAsync(Chains.PurchaseChainOfferItemAsync(id, viewType));
        if (!IsDestroyed && Equals(shown, Current)) RestoreButtons();
    }

    /// <summary>A declined or refused purchase sends no event, and its step would stay shown as taken.</summary>
    void RestoreButtons()
    {
        // A payment can still be running after PurchaseAsync has returned, so the cards stay as
        // they are until the payment service is ready again.
        if (shown is not null && !isAsking && Get<IGamePaymentService>().IsReadyForNextPayment) ShowSteps();
    }
}
