/*
 * Sets up an alert plate around one localized text in its constructor and lets the pointer
 * through, so the badge doesn't take presses from what it decorates.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Says "New!" at the corner of something.</summary>
sealed class NewsBadge : Panel
{
    public NewsBadge()
    {
        (Style, Height, Padding, Align, BlocksPointer) = (Plates.Alert, 45, new(15, 0), Align.Start, false);
        (TextStyle, Children) = (TextStyles.On(Palette.Red, 24), [new Localizer("build.new")]);
    }
}
