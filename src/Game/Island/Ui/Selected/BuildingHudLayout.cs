/*
 * Sets the panel and title plate in the middle of a row and stacks the side buttons beside them in
 * columns of two. On both sides the buttons are placed from the outer edge inwards, and from the
 * bottom up within a column. The tree is built once, in the constructor.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>A panel at the lower edge, with a plate that names the building and large buttons on both sides.</summary>
sealed class BuildingHudLayout : Row
{
    const float TitleHeight = 66, Gap = 18;
    const int ButtonsInColumn = 2;

    public BuildingHudLayout(UiNode title, UiNode content, IEnumerable<UiNode> left, IEnumerable<UiNode> right)
    {
        var panel = new Panel
        {
            Style = Plates.Dialog, AlignX = Align.Center, Margin = new(0, TitleHeight / 2, 0, 0),
            Padding = new(24, 42, 24, 24), Children = [content],
        };
        var plate = new Panel
        {
            Style = Plates.Button(Palette.Blue), TextStyle = TextStyles.On(Palette.Blue, 34),
            Height = TitleHeight, AlignX = Align.Center, AlignY = Align.Start, Padding = new(36, 3, 36, 9),
            Children = [title],
        };
        AlignY = Align.End;
        Spacing = Gap;
        // Buttons a, b, c on the left give b above a at the outer edge, then c. On the right the
        // columns are reversed, so a and b stand at the far right and c next to the panel.
        Children =
        [
            .. Columns(left),
            new UiNode { Grow = 1, AlignY = Align.End, Children = [panel, plate] },
            .. Columns(right).Reverse(),
        ];
    }

    /// <summary>Each is filled from the bottom up.</summary>
    static IEnumerable<UiNode> Columns(IEnumerable<UiNode> buttons) =>
        from column in buttons.Chunk(ButtonsInColumn)
        select new Column { AlignY = Align.End, Spacing = Gap, Children = [.. Enumerable.Reverse(column)] };
}
