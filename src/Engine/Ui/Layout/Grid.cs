/*
 * Measuring finds the largest width and height among the placed children and asks for that cell
 * times columns and rows. Arranging derives the cell anew from the room actually given, so cells
 * grow or shrink with the grid. Both passes rely on the same row count.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Children in equal cells, row by row.</summary>
public class Grid : UiNode
{
    public int Columns { get; set => Set(ref field, value); } = 2;

    public Vector2 Spacing { get; set => Set(ref field, value); }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var cell = Vector2.Zero;
        var room = new Vector2((available.X - Spacing.X * (Columns - 1)) / Columns, available.Y);
        foreach (var child in Placed) cell = Vector2.Max(cell, child.MeasureWithMargin(room));
        return new(Total(cell.X, Columns, Spacing.X), Total(cell.Y, Rows, Spacing.Y));
    }

    protected override void ArrangeContent(Rect content)
    {
        var gaps = Spacing * new Vector2(Columns - 1, Rows - 1);
        // Without children Rows is 0, and the Max keeps it from being a divisor.
        var cell = (content.Size - gaps) / new Vector2(Columns, Math.Max(1, Rows));
        var index = 0;
        foreach (var child in Placed)
        {
            var place = new Vector2(index % Columns, index / Columns);
            child.ArrangeWithMargin(new(content.Position + place * (cell + Spacing), cell));
            index++;
        }
    }

    /// <summary>
    /// Rounds up: 5 children in 2 columns give (5 + 1) / 2 = 3 rows.
    /// </summary>
    int Rows => (Placed.Count() + Columns - 1) / Columns;

    static float Total(float size, int count, float spacing) => count == 0 ? 0 : size * count + spacing * (count - 1);
}
