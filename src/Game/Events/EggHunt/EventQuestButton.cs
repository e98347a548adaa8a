using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.EggHunt;

/// <summary>Leads from an event's dialog to its running quest. A badge says that the quest is new.</summary>
sealed class EventQuestButton : Button
{
    readonly EventType type;
    readonly CountBadge badge;

    public EventQuestButton(EventType type)
    {
        this.type = type;
        Icon = "quests";
        Label = new Localizer("eggs.quest");
        Colors = Palette.Blue;
        badge = Add(new CountBadge());
    }

    /// <summary>As of the last refresh; without one the button is hidden.</summary>
    public StoryQuestType? Quest { get; private set; }

    public void Refresh()
    {
        Active = Quest is not null;
    }
}
