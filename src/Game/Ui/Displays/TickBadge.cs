/*
 * Sets up a square green badge for the upper end corner of its parent, which lets the pointer
 * through to what lies beneath.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Displays;

/// <summary>The green tick on whatever can be delivered or is done.</summary>
public sealed class TickBadge : Panel
{
    public TickBadge(float size = 54)
    {
        Style = Plates.Pill with { Colors = Palette.Green, Shadow = 3 };
        BlocksPointer = false;
        Width = size;
        Height = size;
        AlignX = Align.End;
        AlignY = Align.Start;
        // The tick takes .6 of the badge: 32.4 at the default size of 54.
        Children = [new SignView(SignShape.Tick, Palette.Green, size * .6f)];
    }
}
