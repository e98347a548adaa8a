/*
 * Fills the message area with a portrait and one line of text when there is no letter to show.
 * UpdateInfoText picks the line and the visibility from the state of the list, while ShowFailure
 * forces both. Whichever was called last wins, so a failure has to be shown again after each
 * update.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Ui;

/// <summary>Kiko stands in for a message while none is shown.</summary>
sealed class InboxContentInfoText : Column
{
    readonly Localizer text = new() { Style = TextStyles.Soft with { Size = 31 }, MaxWidth = 660 };

    public InboxContentInfoText()
    {
        Align = Align.Center;
        Spacing = 24;
        Children =
        [
            new CharacterInstance(Character.Kiko, CharacterAppearanceType.PortraitRounded)
            {
                Width = 270, Height = 270, AlignX = Align.Center,
            },
            text,
        ];
    }

    public void UpdateInfoText(bool areMessagesAvailable, bool isSelected)
    {
        text.Shows = LocalizerParams.CreateText(areMessagesAvailable ? "inbox.selectMessage" : "inbox.noMessage");
        // Hidden only when there are messages and one is selected. With an empty list it stays
        // visible, even if something still counts as selected.
        Active = !(areMessagesAvailable && isSelected);
    }

    public void ShowFailure()
    {
        text.Shows = LocalizerParams.CreateText("inbox.unreadable");
        Active = true;
    }
}
