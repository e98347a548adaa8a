/*
 * Sets up a square badge for the upper end corner of its parent, which lets the pointer through to
 * what lies beneath.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Displays;

/// <summary>The red "!" on whatever has news that can't be counted.</summary>
public sealed class AlertBadge : Panel
{
    public AlertBadge(float size = 45)
    {
        Style = Plates.Alert;
        BlocksPointer = false;
        Width = size;
        Height = size;
        AlignX = Align.End;
        AlignY = Align.Start;
        // The text grows with the badge: a size of 45 gives 30.
        TextStyle = TextStyles.On(Palette.Red, size * 2 / 3);
        Children = [new Label { Text = "!" }];
    }
}
