/*
 * Lays out a dialog of the building storage from parts that the caller makes: the picture goes on
 * a card at the left, the text and the button into a column beside it.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>A picture beside a few words, and one button below them.</summary>
sealed class StorageDialogFrame : DialogFrame
{
    public StorageDialogFrame(string icon, string titleKey, UiNode picture, Localizer text, Button button)
    {
        Width = 1020;
        Icon = icon;
        Title = new Localizer(titleKey);
        Picture = new(picture) { Width = 330, Height = 288 };
        // The caller's text and button are changed here, so sizes set on them before are
        // overwritten.
        text.Grow = 1;
        button.MinWidth = 330;
        button.AlignX = Align.Center;
        Words = new() { Grow = 1, Spacing = 15, Children = [text, button] };
        Children = [new Row { Spacing = 30, Children = [Picture, Words] }];
    }

    public CardStage Picture { get; }

    public Column Words { get; }
}
