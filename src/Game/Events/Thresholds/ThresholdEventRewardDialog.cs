/*
 * Shows the ladder of a threshold event and lets the player collect what is reached, until the
 * event ends. OnCreated builds the frame once; SetupAsync fills bar, rungs and host from the
 * event's state, and runs again when the dialog is enabled or uncovered and after a collection.
 * The points shown are those in the inventory plus those already delivered. A gain in the
 * inventory animates the bar through UpdateProgressAsync, without a new setup.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>Points that the player holds count at once; each threshold they reach is collected by hand.</summary>
sealed class ThresholdEventRewardDialog(ThresholdEventType ladder) : View<bool>
{
    readonly ThresholdEventCellViewDataFactory factory = new(ladder, shouldLookAheadAutoUpdate: true);
    readonly ThresholdEventRewardScrollerController scroller = new();
    readonly ThresholdEventProgressBar bar = new() { Grow = 1 };
    readonly EventHost host = new();
    /// <summary>
    /// Set by the first setup, so that later ones leave the bar to UpdateProgressAsync.
    /// </summary>
    bool wasInitialThresholdBarUpdated;

    IEventService Events => Get<IEventService>();
    DesignData Design => Get<IBalancingDataService>().Current;
    /// <summary>
    /// Looked up anew at each use, as the event can end while the dialog is open; null then.
    /// </summary>
    EventParam? Run => Events.TryGetActiveEventWithMatchingThresholdsByBalancingId(ladder.Id, out var run) ? run : null;

    protected override void OnCreated()
    {
        // Without a run the frame is still built, with an empty icon and no shop buttons, and
        // OnEnabled closes the dialog.
        var type = host.Event = Run is { } run ? Design.EventOf(run) : null;
        var timer = new EventTimerDisplay(type) { AlignY = Align.Center };
        var below = new Row { Spacing = 45, Margin = new(15, 0), Children = [timer, bar] };
        Add(new DialogFrame
        {
            Icon = type?.Icon ?? "", Title = new Localizer(ladder.NameKey()), Children = [host, scroller, below],
        });
        if (type is not null)
            foreach (var shop in EventShopButton.For(Design, type)) below.Add(shop);
        Add(new RegisterUiIdentifier(ThresholdEventDialogs.IdentifierOf(ladder)));
    }

    protected override void OnEnabled()
    {
        Listen<InventoryDisplayUpdateEvent>(update => InBackground(() => UpdateProgressAsync(update.Change)));
        Listen<EventEndedEvent>(ended =>
        {
            // Other events may end meanwhile; only one with this ladder closes the dialog.
            if (Design.LadderOf(ended.EventParam) == ladder) CompleteWithDefault();
        });
        if (Run is null) CompleteWithDefault(); // The event has ended meanwhile.
        else InBackground(SetupAsync);
    }

    protected override void OnUncovered()
    {
        if (Run is not null) InBackground(SetupAsync);
    }

    async Task SetupAsync()
    {
        // The dialog may have been disabled during the await, and then nothing is filled.
        if (await GetStateAsync("eventThresholdParam") is not { } state || !IsEnabled) return;
        // With 30 points held and 100 delivered, the ladder stands at 130.
        var points = Get<IPlayerInventoryService>().GetAmount(ladder.PointsType) + state.Points;
        if (!wasInitialThresholdBarUpdated) bar.UpdateDisplayWithoutAnimation(points, points, state);
        wasInitialThresholdBarUpdated = true;
        var cells = factory.FillWithCellViewData(
            state.Threshold, points, state.LevelBracketId, OnThresholdCollectedAsync, out var claimed);
        // Set before UpdateData, because the list's template reads it when it picks the kind of
        // cell.
        scroller.ThresholdsStartAtZero = ladder.DoesLevelBracketHaveFreeReward(state.LevelBracketId);
        scroller.UpdateData(cells, claimed);
        host.Says = ladder.GetDefinitionForThreshold(claimed) is { } definition
            ? LocalizerParams.CreateText(definition.DescriptionKey)
            : null;
    }

    async Task OnThresholdCollectedAsync(int pointsToDeliver)
    {
        if (await GetStateAsync() is not { } state) return;
        // Lets the setup below scroll to the new claimed count; with the flag still set,
        // UpdateData would leave the position alone.
        scroller.ResetDidJumpToUnlockedRewardFlag();
        await Events.DeliverEventThresholdPointsAsync(state.EventId, pointsToDeliver);
        if (IsEnabled) await SetupAsync();
    }

    async Task UpdateProgressAsync(InventoryChange change)
    {
        // Losses and other items leave the bar as it is.
        if (change.Item != ladder.PointsType || change.Difference <= 0) return;
        if (await GetStateAsync() is not { Points: var delivered } state) return;
        // The delivered points are added to both ends: a rise from 20 to 50 held, with 100
        // delivered, runs from 120 to 150.
        await bar.AnimateProgressAsync(change.PreviousAmount + delivered, change.CurrentAmount + delivered, state);
    }

    /// <param name="loggedAs">What the log calls the state if there is none.</param>
    async Task<EventThresholdParam?> GetStateAsync(string loggedAs = "event threshold param")
    {
        // A missing run and a missing state both end in a log entry and null, on which the callers
        // simply stop.
        if (Run is not { } run) return Missing("active eventParam");
        return await Events.GetEventThresholdParamWithSetLevelBracketAsync(run.EventId) ?? Missing(loggedAs);
    }

    EventThresholdParam? Missing(string what)
    {
        Log.Error<ThresholdEventRewardDialog>($"Failed to get {what} for threshold balancing id {ladder.Id.Value}");
        return null;
    }
}
