using System.Numerics;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>The cells of a list: those that show something, and those that wait to be used again.</summary>
sealed class CellPool<T>(UiNode strip, Func<T, CellTemplate<T>> templateOf, Func<Axis> direction)
{
    readonly Dictionary<CellTemplate<T>, Stack<ListCell<T>>> idle = [];
    readonly Dictionary<CellTemplate<T>, float?> fixedLengths = [];
    readonly List<ListCell<T>> used = [];

    public IReadOnlyList<ListCell<T>> Used => used;

    public Action<ListCell<T>> Shown { get; set; } = _ => { };

    public Action<ListCell<T>> Hidden { get; set; } = _ => { };

    public ListCell<T>? At(int index) => used.Find(cell => cell.Index == index);

    /// <summary>Gives a cell to each entry in a range, and takes them from all others.</summary>
    public void Show(IReadOnlyList<T> items, int first, int last)
    {
        for (var i = used.Count - 1; i >= 0; i--)
            if (used[i].Index < first || used[i].Index > last) Return(used[i]);
        for (var index = first; index <= last; index++)
            if (At(index) is null) Fill(Take(templateOf(items[index])), items[index], index);
    }

    /// <summary>The same after the entries have changed. Those that are still there keep their cells.</summary>
    public void Refill(IReadOnlyList<T> items, int first, int last)
    {
        var before = used.ToList();
        var kept = new ListCell<T>?[Math.Max(0, last - first + 1)];
        for (var index = first; index <= last; index++)
        {
            var item = items[index];
            var template = templateOf(item);
            var cell = before.Find(old =>
                old.Template == template && EqualityComparer<T>.Default.Equals(old.Item, item));
            if (cell is null) continue;
            before.Remove(cell);
            kept[index - first] = cell;
        }
        // The last one returned is taken first: entries that have changed in place get their own cells again.
        foreach (var cell in before.OrderByDescending(cell => cell.Index)) Return(cell);
        for (var index = first; index <= last; index++)
            Fill(kept[index - first] ?? Take(templateOf(items[index])), items[index], index);
    }

    public void Refresh(IReadOnlyList<T> items)
    {
        foreach (var cell in used) cell.Show(items[cell.Index], cell.Index);
    }

    /// <summary>How large the cell of an entry wants to be.</summary>
    public Vector2 Measure(T item, Vector2 room)
    {
        var cell = Take(templateOf(item));
        if (cell is not { Width: not null, Height: not null }) cell.Show(item, 0);
        var size = cell.MeasureWithMargin(room);
        cell.Clear();
        Return(cell);
        return size;
    }

    /// <summary>Cells with a fixed length tell it without being filled.</summary>
    public float LengthAt(float breadth, T item)
    {
        var template = templateOf(item);
        if (!fixedLengths.ContainsKey(template)) Return(Take(template));
        return fixedLengths[template]
            ?? direction().Along(Measure(item, direction().Vector(float.PositiveInfinity, breadth)));
    }

    /// <summary>Ends all that the cells do.</summary>
    public void Clear()
    {
        for (var i = used.Count - 1; i >= 0; i--) Return(used[i]);
    }

    void Fill(ListCell<T> cell, T item, int index)
    {
        cell.Show(item, index);
        Shown(cell);
    }

    ListCell<T> Take(CellTemplate<T> template)
    {
        if (!idle.TryGetValue(template, out var waiting) || !waiting.TryPop(out var cell))
        {
            cell = template.Create();
            cell.Template = template;
            fixedLengths[template] = direction() == Axis.Horizontal
                ? cell.Width + cell.Margin.Size.X
                : cell.Height + cell.Margin.Size.Y;
            strip.Add(cell);
        }
        cell.Active = true;
        used.Add(cell);
        return cell;
    }

    void Return(ListCell<T> cell)
    {
        if (cell.Index >= 0) Hidden(cell);
        cell.Clear();
        cell.Active = false;
        used.Remove(cell);
        if (!idle.TryGetValue(cell.Template, out var waiting)) idle[cell.Template] = waiting = [];
        waiting.Push(cell);
    }
}
