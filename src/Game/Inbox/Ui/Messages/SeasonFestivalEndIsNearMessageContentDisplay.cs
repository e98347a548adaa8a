/*
 * Warns of a season's end and offers a button to the season dialog while that season runs. Show
 * only stores the message body; ShowSeason turns it into texts and button states, on enabling and
 * whenever an event ends. Whether the season has ended is asked of the quest service, while the
 * alarm and timer go by the end time in the message.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <summary>The warning that a season is about to end, with the way to it while it still runs.</summary>
sealed class SeasonFestivalEndIsNearMessageContentDisplay : AMessageContentDisplay<SeasonFestivalEndIsNearMessage>
{
    /// <summary>
    /// Doubles as the festival's caption when its name can't be found.
    /// </summary>
    const string RunningTitle = "letters.seasonEndIsNear.title";

    readonly Localizer festival = new() { Style = TextStyles.Heading, Margin = new(0, 18, 0, 0) };
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Center };
    readonly IconView alarm = new("alarm", 132);
    readonly Button goToEvent;
    /// <summary>
    /// Starts as an empty body instead of null, so ShowSeason can read it before a message has been
    /// stored.
    /// </summary>
    InboxMessageSeasonFestivalEndIsNearBodyParam season = new();

    public SeasonFestivalEndIsNearMessageContentDisplay() : base(SeasonFestivalEndIsNearMessage.CreateReadMessage)
    {
        Body.Add(new Column { Spacing = 12, Children = [festival, alarm, timer] });
        Buttons.Add(new DeleteMessageButton(() => ShownMessageId));
        goToEvent = Buttons.Add(new Button
        {
            Label = new Localizer("letters.seasonEndIsNear.go"), MinWidth = 270, ActionAsync = GoToEventAsync,
        });
        goToEvent.Refused = () => Get<IFloatingTextService>()
            .ShowText(goToEvent, LocalizerParams.CreateText("letters.seasonEndIsNear.ended"));
    }

    /// <summary>
    /// Changes nothing on screen by itself; the next ShowSeason call brings the new season into
    /// view.
    /// </summary>
    protected override void Show(SeasonFestivalEndIsNearMessage message) => season = message.Body;

    protected override void OnEnabled()
    {
        Listen<EventEndedEvent>(_ => ShowSeason());
        ShowSeason();
        // Pulses the alarm between its normal size and 1.1 times that, half a second each way.
        Tween.Scale(alarm, 1.1f, .5f, Ease.InOutSine, from: 1).Repeat(backAndForth: true);
    }

    void ShowSeason()
    {
        // Both ids must match the running season. If the message holds balancing id 7 and event id
        // 3 while 7 and 4 is running, it counts as ended, as it does when no season runs.
        var hasEnded = HasEventEnded(season.BalancingId, season.EventId);
        Title.Shows = LocalizerParams.CreateText(hasEnded ? "letters.seasonEndIsNear.ended" : RunningTitle);
        Description.Active = !hasEnded;
        festival.Shows = LocalizerParams.CreateText(FestivalOf(season.BalancingId)?.NameKey() ?? RunningTitle);
        // Compares the clock and not hasEnded. With an end time of 1000 the alarm shows at 999 and
        // is hidden at 1000.
        alarm.Active = Get<ITimeService>().CurrentUtcTimestampInt < season.EventEndTime;
        timer.UpdateTimerDisplay(season.EventEndTime);
        goToEvent.IsAvailable = !hasEnded;
    }

    /// <summary>A message about an earlier season has ended even while a newer one runs.</summary>
    bool HasEventEnded(int balancingId, int eventId) =>
        !Get<IQuestService>().SeasonalQuests.TryGetRunningSeasonPassEvent(out var running)
        || running.BalancingId != balancingId || running.EventId != eventId;

    SeasonFestivalType? FestivalOf(int eventBalancingId)
    {
        var design = Get<IBalancingDataService>().Current;
        // Goes from the event to its type and takes the festival with the type's id. A missing
        // event, type or festival gives null, and ShowSeason then falls back to RunningTitle.
        return design.Events.Find(new(eventBalancingId))?.EventTypeId is { } type
            ? design.SeasonFestivals.Find(new(type.Id))
            : null;
    }

    Task GoToEventAsync()
    {
        var inboxDialog = FindAbove<View>();
        // Opening starts before the inbox dialog is completed and isn't awaited here, so the inbox
        // closes without waiting for the season dialog. The returned task lets the button's action
        // last until that opening task ends.
        var seasonDialog = Get<IQuestService>().SeasonalQuests.OpenSeasonPassDialogAsync();
        inboxDialog?.CompleteWithDefault();
        return seasonDialog;
    }
}
