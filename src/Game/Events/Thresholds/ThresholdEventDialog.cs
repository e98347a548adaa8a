/*
 * Lets the player deliver an event's points and shows the ladder, the event's host, the time left
 * and the button for it. OnCreated builds the parts, and OnEnabled starts listening and loads the
 * state through ShowStateAsync. A press on the button delivers through the event service, then has
 * the scroller play the progress and the host speak about the threshold reached. The dialog closes
 * itself when its event is no longer running.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events.Ui;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>The player hands in an event's points, and watches them climb the ladder.</summary>
sealed class ThresholdEventDialog(ThresholdEventType ladder) : View<bool>
{
    readonly ThresholdEventScrollerController scroller = new(ladder);
    readonly EventTimerDisplay timer = new();
    readonly EventHost host = new();
    readonly Localizer deliverText = new() { MaxLines = 1 };
    /// <summary>
    /// Hidden until UpdateDeliverButton finds a bracket, so nothing can be delivered before the
    /// state is there.
    /// </summary>
    readonly Button deliver = new() { Colors = Palette.Green, MinWidth = 390, Active = false };
    readonly DialogFrame frame = new() { Title = new Localizer(ladder.NameKey()) };

    IEventService Events => Get<IEventService>();
    DesignData Design => Get<IBalancingDataService>().Current;
    /// <summary>
    /// Looked up at each use, as the event can end while the dialog is open. Callers must expect
    /// null.
    /// </summary>
    EventParam? Run => Events.TryGetActiveEventWithMatchingThresholdsByBalancingId(ladder.Id, out var run) ? run : null;

    protected override void OnCreated()
    {
        deliver.Label = deliverText;
        deliver.Icon = Design.Items.Find(ladder.PointsType)?.Icon ?? "";
        deliver.ActionAsync = OnDeliverButtonPressedAsync;
        deliver.Refused = () =>
            Get<IFloatingTextService>().ShowText(deliver, LocalizerParams.CreateText("ladder.none"));
        var held = new InventoryDisplay(ladder.PointsType) { Width = 210, AlignY = Align.Center };
        timer.AlignY = Align.Center;
        frame.Add(host);
        frame.Add(scroller);
        var below = frame.Add(
            new Row { Spacing = 36, MinHeight = 84, Gather = Align.Center, Children = [timer, deliver, held] });
        if (Run is { } run)
            foreach (var shop in EventShopButton.For(Design, Design.EventOf(run)!)) below.Add(shop);
        Add(frame);
        // EventThresholdReachedCondition looks for this identifier and can hold its report back
        // until it is removed.
        Add(new RegisterUiIdentifier(ThresholdEventDialogs.IdentifierOf(ladder)));
        if (Run is { HasBeenSeen: false } unseen) InBackground(() => ShowIntroAsync(unseen));
    }

    protected override void OnEnabled()
    {
        if (Run is not { } run)
        {
            CompleteWithDefault(); // The event has ended meanwhile.
            return;
        }
        Listen<EventEndedEvent>(ended =>
        {
            // Other events may end meanwhile without closing this dialog.
            if (Design.LadderOf(ended.EventParam) == ladder) CompleteWithDefault();
        });
        Listen<ViewOpenedEvent>(opened =>
        {
            // The chests on the ladder belong to its show. Whatever else hides it, such as a shop, can't wait for the rest.
            var isChest = Get<IUiStackingService>().Views.Any(view => view is RewardCelebrationStepDialog);
            // Goes on only if a delivery is under way, the new view hides dialogs, and no reward
            // celebration is among the open views.
            if (!deliver.IsBusy || !opened.View.HidesDialogsBehind || isChest) return;
            scroller.CountRewards();
            // OnDeliverButtonPressedAsync turned this off and would turn it on again only after
            // the animation.
            Get<IRandomResourceContainerService>().SetRandomResourceContainerResourceChangesListener(true);
        });
        InBackground(() => ShowStateAsync(run));
    }

    /// <summary>
    /// The dialog is invisible during the conversation and comes back even if that fails.
    /// </summary>
    async Task ShowIntroAsync(EventParam run)
    {
        frame.Opacity = 0;
        try
        {
            await Stage.Loop.NextFrame(UntilDestroyed); // The conversation opens in front of this dialog.
            await Get<IConversationService>().ShowConversationAsync(ladder.IntroConversation);
        }
        finally
        {
            frame.Opacity = 1;
        }
        // A conversation that throws skips this, so the event stays unseen and the intro comes
        // again.
        await Events.MarkEventAsSeenAsync(run.EventId);
    }

    async Task ShowStateAsync(EventParam run)
    {
        var type = Design.EventOf(run)!;
        frame.Icon = type.Icon;
        host.Event = type;
        timer.UpdateEventToDisplayTimerFor(type);
        // The dialog may have been disabled during the wait, so that is checked before anything is
        // shown.
        if (await Events.GetEventThresholdParamWithSetLevelBracketAsync(run.EventId) is not { } state || !IsEnabled)
            return;
        Describe(scroller.ShowCurrentState(state));
        // Keeps the amount on the button in step with what the player holds.
        Watch(Get<IPlayerInventoryService>().Held(ladder.PointsType), _ => UpdateDeliverButton(run));
    }

    /// <summary>
    /// The number of claimed thresholds is the number of the last one claimed, whose definition
    /// gives the text. Without a definition the host says nothing.
    /// </summary>
    void Describe(int claimed) => host.Says = ladder.GetDefinitionForThreshold(claimed) is { } definition
        ? LocalizerParams.CreateText(definition.DescriptionKey)
        : null;

    void UpdateDeliverButton(EventParam run)
    {
        Events.TryGetEventThresholdByServerId(run.EventId, out var state);
        // A missing state looks up the id 0, which stands for no bracket. The state! below relies
        // on that giving null.
        var bracket = ladder.FindBracket(state?.LevelBracketId ?? 0);
        deliver.Active = bracket is not null;
        if (bracket is null) return;
        // What the bracket takes of the points held, which is also the number on the button.
        var amount = bracket.Deliverable(Get<IPlayerInventoryService>().GetAmount(ladder.PointsType));
        deliverText.Shows = LocalizerParams.CreateText("ladder.deliver", amount);
        // The new total must fit an int; exactly int.MaxValue is still allowed.
        deliver.IsAvailable = amount > 0 && amount + state!.Points <= int.MaxValue;
    }

    async Task OnDeliverButtonPressedAsync()
    {
        if (Run is not { } run) return;
        var chests = Get<IRandomResourceContainerService>();
        // Keeps chests won by this delivery from opening by themselves, as the ladder's cells open
        // them when the bar gets there.
        chests.SetRandomResourceContainerResourceChangesListener(false);
        try
        {
            await Events.DeliverEventThresholdPointsAsync(run.EventId);
            // The event or the dialog may be gone after the delivery. The points are handed in by
            // then, and just the show is left out.
            if (!Events.TryGetEventThresholdByServerId(run.EventId, out var state) || !IsEnabled) return;
            UpdateDeliverButton(run);
            Describe(await scroller.AnimateProgressAsync(state, host.Character));
        }
        finally
        {
            // Reached on the early return and on failure too; otherwise chests would stay silent
            // after this dialog.
            chests.SetRandomResourceContainerResourceChangesListener(true);
            // A chest that the animation didn't come to mustn't wait for the next one.
            InBackground(chests.CheckForAvailableRandomResourceContainerDrawsAsync);
        }
    }
}
