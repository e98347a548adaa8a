/*
 * Opens the details of an event's story quest from within the event's dialog. The owner calls
 * Refresh, which sets the button's visibility, its badge and the quest that the egg hunt dialog
 * reads afterwards. A press asks for the quest again, starts it if it is new, and swaps the dialog
 * for the details.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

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
        ActionAsync = OpenQuestDetailsAsync;
        badge = Add(new CountBadge());
    }

    /// <summary>As of the last refresh; without one the button is hidden.</summary>
    public StoryQuestType? Quest { get; private set; }

    IDefaultQuestImpl Book => Get<IQuestService>().DefaultQuests;

    public void Refresh()
    {
        Active = Book.IsEventRelatedQuestActive(type.Id, out var quest);
        Quest = quest;
        badge.Count = quest is not null && IsNew(quest) ? 1 : 0;
    }

    bool IsNew(StoryQuestType quest) =>
        Book.TryGetQuestParam(quest.Id.Value, out var state) && state.State == QuestStateType.InProgressNew;

    async Task OpenQuestDetailsAsync()
    {
        // The quest may have ended since the last refresh; the press then does nothing.
        if (!Book.IsEventRelatedQuestActive(type.Id, out var quest)) return;
        if (IsNew(quest))
        {
            // Looking at a new quest starts it, as in the quest book.
            var start = Book.InteractWithQuestAsync(quest.Id.Value, shouldOpenQuestDetails: false);
            // A failed start shows no details, and the button may be gone after the wait. The
            // refresh rereads the state, which clears the badge once the quest is no longer new.
            if (!await Get<IPlayerRequests>().TryAsync(start) || IsDestroyed) return;
            Refresh();
        }

        var (dialog, views) = (FindAbove<View>(), Get<IUiStackingService>());
        var details = Book.ShowDetailsAsync(quest.Id.Value);
        // Another view in front means that the details have opened. The dialog below closes only
        // when they are shown or already done; if none opened, it stays.
        if (views.Front is { } front && front != dialog)
        {
            await Task.WhenAny(front.Shown, details);
            dialog?.CompleteWithDefault();
        }
        // WhenAny doesn't pass on a failure of the details; this await does.
        await details;
    }
}
