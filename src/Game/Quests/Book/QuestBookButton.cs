/*
 * Adds the quest book's indicator and hint to a HUD button and opens the dialog on a press. The
 * hint handler gets the same indicator that is on the button.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Quests.Book;

/// <summary>The HUD's way into the quest book.</summary>
sealed class QuestBookButton : HudButton
{
    public QuestBookButton() : base("quests", "questBook.title")
    {
        var indicator = new QuestBookIndicatorHandler();
        Add(indicator);
        Add(new QuestBookHintHandler(indicator));
        Add(new UiElementRegisterer(UiElementType.QuestHudButton));
        // GetQuestViewData is passed as a function, not called here, so the dialog can read the
        // cards again at each update.
        ActionAsync = () => Get<IUiStackingService>()
            .AskAsync(new QuestBookDialog(Get<IDefaultQuestImpl>().GetQuestViewData) { EntryPoint = "Hud" });
    }
}
