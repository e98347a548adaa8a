/*
 * A HUD button for one event, with an icon, a countdown, a badge and a tooltip. The constructor
 * builds the parts, and OnEnabled connects them to the event service, the balancing data and the
 * threshold condition. The button keeps the record it was made with for its id, and looks up the
 * current one through Type for the icon and texts.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Thresholds;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Events.Ui;

/// <summary>An event's icon above the time that it has left. A badge says that a threshold is within reach.</summary>
class EventHudButton : Button
{
    const float Side = 126;

    readonly EventType type;
    readonly IconView icon = new(size: Side * .58f) { AlignY = Align.Start };
    readonly CountBadge badge = new();

    readonly TimerDisplay timer = new()
    {
        Style = TextStyles.On(Palette.Violet, 24), AlignY = Align.End, MaxLines = 1,
    };

    public EventHudButton(EventType type)
    {
        this.type = type;
        Name = type.Name;
        (Width, Height, Radius) = (Side, Side, 36);
        Padding = new(6, 12, 6, 15);
        Colors = Palette.Violet;
        Children = [icon, timer, badge];
        // The texts are read when the tooltip is made, not when the button is, so they come from
        // the balancing that is current by then.
        Add(new TooltipController(() => new TooltipTitled(
            LocalizerParams.CreateText(Type.NameKey()), LocalizerParams.CreateText(Type.DescriptionKey()))));
    }

    /// <summary>By the records of the player's test group, which is known only after the HUD stands.</summary>
    protected EventType Type => Get<IBalancingDataService>().Current.Events[type.Id];

    /// <summary>
    /// The direct UpdateTimer call serves a run that is already active; the two listeners try again
    /// when an event starts or the player gains a level. The icon is set nowhere but in its watch,
    /// so without that the button would have none.
    /// </summary>
    protected override void OnEnabled()
    {
        Listen<EventStartedEvent>(_ => UpdateTimer());
        Listen<PlayerLevelUpEvent>(_ => UpdateTimer());
        UpdateTimer();
        Watch(Get<IBalancingDataService>(), _ => icon.Icon = Type.Icon);
        Watch(new EventThresholdReachableCondition(Stage.Tools, type), isReady => badge.Count = isReady ? 1 : 0);
    }

    /// <summary>
    /// Without an active run the timer is left as it is.
    /// </summary>
    void UpdateTimer()
    {
        if (Get<IEventService>().TryGetActiveEventByBalancingId(type.Id, out var run))
            timer.StartTimerTextUpdates(run.EndTime);
    }
}
