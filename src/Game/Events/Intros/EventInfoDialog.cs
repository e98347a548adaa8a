using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Intros;

/// <summary>What an event is about, what there is to get, and how long it lasts.</summary>
abstract class EventInfoDialogBase(EventType type) : View<bool>
{
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Center, WarnsFrom = 0 };
    EventParam? current;

    public static EventInfoDialogBase Create(EventInfoDialogKind kind, EventType type) =>
        kind == EventInfoDialogKind.GuidesOnClose
            ? new EventInfoDialog(type)
            : new EventInfoDialogWithShowGuidance(type);

    /// <summary>Null for an event that is over, or that is everywhere.</summary>
    protected Guidance? Way =>
        current is not null && Get<IEventService>().IsEventParamActive(current) ? ShowMe.Of(type) : null;

    public EventInfoDialogBase Setup(EventParam run)
    {
        current = run;
        timer.UpdateTimerDisplay(run.EndTime);
        return this;
    }

    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        UiNode picture = type.View == "" ? new IconView(type.Icon, 210) : new ModelView(type.View);
        var goods = new Row
        {
            Gather = Align.Center, Spacing = 12, Active = type.EventResource.Count > 0,
            Children = [.. type.EventResource.Take(6).Select(id => new ItemIcon(design.Resources[id].Item, 78))],
        };
        var stage = new CardStage(new UiNode { Children = [new SunRays(390) { Align = Align.Center }, picture] })
        {
            Width = 420, Height = 420,
        };
        var about = new Column
        {
            Width = 570, Spacing = 27, Gather = Align.Center,
            Children = [new Localizer(type.DescriptionKey()) { Style = TextStyles.Heading }, goods, timer],
        };
        var button = CreateButton();
        (button.Colors, button.MinWidth, button.AlignX) = (Palette.Orange, 360, Align.Center);
        button.Add(Shortcut.MainButton());
        Add(new DialogFrame
        {
            Icon = type.Icon, Title = new Localizer(type.NameKey()),
            Children =
            [
                new Row { Spacing = 36, Children = [stage, about] },
                button,
            ],
        });
    }

    protected override void OnEnabled()
    {
        Listen<EventEndedEvent>(ended =>
        {
            if (ended.EventParam.BalancingId == type.Id.Value) CompleteWithDefault();
        });
        Listen<ActiveTutorialGuidanceChanged>(change =>
        {
            if (change.ActiveGuidanceId >= 0) CompleteWithDefault();
        });
        if (current?.EndTime <= Get<ITimeService>().CurrentUtcTimestampInt) CompleteWithDefault();
    }

    protected abstract Button CreateButton();
}

/// <summary>However it closes, it leads the player to the event.</summary>
sealed class EventInfoDialog(EventType type) : EventInfoDialogBase(type)
{
    protected override Button CreateButton() =>
        new() { Label = new Localizer("dialogs.ok"), Action = () => Complete(true) };

    protected override void OnCreated()
    {
        base.OnCreated();
        InBackground(async () =>
        {
            await Result;
            await Get<IGuidanceService>().ShowGuidanceAsync(Way);
        });
    }
}

sealed class EventInfoDialogWithShowGuidance(EventType type) : EventInfoDialogBase(type)
{
    protected override Button CreateButton() => new GuidanceButton(Way);
}
