/*
 * Shows a badge when the player's level comes near the last one at which a quest is active. The
 * level arrives through Watch and the quest through UpdateRemovalBadge, in either order, and both
 * end in Show.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Book;

/// <summary>Warns that a quest goes away at one of the next levels. A press says so in a sentence.</summary>
sealed class QuestRemovalLevelWarning : UiNode
{
    const int ShowRemovalBadgeLevelThreshold = 2;

    readonly Localizer text = new() { Style = TextStyles.On(Palette.Red, 24), MaxLines = 1 };
    readonly PressArea badge;
    int lastLevel;

    public QuestRemovalLevelWarning()
    {
        Align = Align.Center;
        // The action reads lastLevel when pressed, so it names the level of the latest quest.
        badge = Add(new PressArea
        {
            Active = false,
            Action = () => Get<IFloatingTextService>()
                .ShowText(this, LocalizerParams.CreateText("questBook.endsAtLevelHint", lastLevel + 1)),
            Children =
            [
                new Panel
                {
                    Style = Plates.Alert, Height = 48, Padding = new(18, 0), BlocksPointer = false, Children = [text],
                },
            ],
        });
    }

    /// <param name="lastPlayerLevelWhenQuestIsActive">0 = it stays.</param>
    public void UpdateRemovalBadge(int lastPlayerLevelWhenQuestIsActive)
    {
        lastLevel = lastPlayerLevelWhenQuestIsActive;
        text.Shows = LocalizerParams.CreateText("questBook.endsAtLevel", lastLevel + 1);
        // Show reads lastLevel, so that is stored first. While disabled, the badge waits for the
        // Watch in OnEnabled.
        if (IsEnabled) Show(Get<IPlayerService>().PlayerLevel.Current);
    }

    protected override void OnEnabled() => Watch(Get<IPlayerService>().PlayerLevel, Show);

    /// <summary>
    /// With a last level of 10, the badge appears from level 8 (10 - 8 = 2), not at 7. It stays
    /// beyond level 10, where the difference is negative.
    /// </summary>
    void Show(int playerLevel) =>
        badge.Active = lastLevel > 0 && lastLevel - playerLevel <= ShowRemovalBadgeLevelThreshold;
}
