using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>A list with one kind of cell.</summary>
public sealed class RecyclingList<T, TCell> : RecyclingList<T> where TCell : ListCell<T>, new()
{
    static readonly CellTemplate<T> Cell = new(() => new TCell());

    public RecyclingList() => Template = _ => Cell;
}

/// <summary>
/// A list of any length. Only what is seen has cells; those that leave at one end come back at the other with new
/// content.
/// </summary>
public class RecyclingList<T> : ScrollView
{
    /// <summary>Layout units beyond the window in which cells are filled ahead, so that their images have arrived.</summary>
    const float Ahead = 90;

    readonly CellStock<T> stock;
    readonly Dictionary<float, ListPlan> plans = [];
    ListPlan? plan;
    float breadth, start;
    bool isStale;
    (int Index, float At, float OfCell)? wanted;

    public RecyclingList() => stock = new(Strip, item => Template(item));

    /// <summary>New entries leave the list where it is scrolled; <see cref="JumpToAsync"/> leads elsewhere.</summary>
    public IReadOnlyList<T> Items
    {
        get;
        set
        {
            field = value;
            Reload();
        }
    } = [];

    /// <summary>Which kind of cell shows an entry.</summary>
    public Func<T, CellTemplate<T>> Template { get; init; } =
        _ => throw new InvalidOperationException("Say which cells the list has: RecyclingList<T, TCell>, or Template.");

    public float Spacing { get; init; }

    /// <summary>How many entries lie side by side.</summary>
    public int Lanes { get; init; } = 1;

    /// <summary>Where the entries gather if they don't fill the list.</summary>
    public Align Gather { get; set => Set(ref field, value); } = Align.Start;

    /// <summary>The entries that are seen, at least in part; the last one is before the first if there are none.</summary>
    public (int First, int Last) Visible => plan?.Within(Scroll - start, Scroll - start + Window) ?? (0, -1);

    public Action<ListCell<T>> CellShown { set => stock.Shown = value; }

    public Action<ListCell<T>> CellHidden { set => stock.Hidden = value; }

    /// <summary>Nothing while the entry is out of sight.</summary>
    public ListCell<T>? CellAt(int index) => stock.At(index);

    /// <summary>Shows everything anew, for when entries have changed inside.</summary>
    public void Reload()
    {
        plans.Clear();
        isStale = true;
        Relayout();
    }

    /// <summary>
    /// Brings an entry into sight. Ends in any case; the answer is whether it arrived, or something else moved the list.
    /// </summary>
    /// <param name="at">The point of the window where the entry goes: 0 its beginning, 1 its end.</param>
    /// <param name="ofCell">The point of the entry that goes there; the same one if not given.</param>
    public Task<bool> JumpToAsync(int index, float seconds = 0, float at = 0, float? ofCell = null, Ease ease = Ease.OutCubic)
    {
        if (Items.Count == 0) return Task.FromResult(false);
        index = Math.Clamp(index, 0, Items.Count - 1);
        if (seconds > 0 && IsEnabled && breadth > 0)
            return Motion.JumpAsync(ScrollFor(index, at, ofCell ?? at), seconds, ease);
        Motion.Stop();
        wanted = (index, at, ofCell ?? at);
        Relayout();
        return Task.FromResult(true);
    }

    protected sealed override void OnEnabled()
    {
        isStale = true;
        Relayout();
    }

    protected sealed override void OnDisabled()
    {
        base.OnDisabled();
        stock.Clear();
    }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        if (Items.Count == 0) return Vector2.Zero;
        var across = Direction.Across(stock.Measure(Items[0], available)) * Lanes + Spacing * (Lanes - 1);
        across = MathF.Min(across, Direction.Across(available));
        return Vector2.Min(available, Direction.Vector(PlanFor(across).Length, across));
    }

    protected override void ArrangeContent(Rect content)
    {
        breadth = Direction.Across(content.Size);
        plan = PlanFor(breadth);
        var spare = MathF.Max(0, Direction.Along(content.Size) - plan.Length);
        start = Direction.Along(content.Position) + Gather switch { Align.Center => spare / 2, Align.End => spare, _ => 0 };
        SetLength(plan.Length + Direction.Along(Padding.Size));
        if (wanted is { } jump) Motion.PutAt(ScrollFor(jump.Index, jump.At, jump.OfCell));
        wanted = null;
        ShowScrolled();
    }

    private protected override void ShowScrolled()
    {
        base.ShowScrolled();
        if (plan is null) return;
        var (first, last) = plan.Within(Scroll - start - Ahead, Scroll - start + Window + Ahead);
        if (isStale) stock.Refill(Items, first, last);
        else stock.Show(Items, first, last);
        isStale = false;
        for (var i = 0; i < stock.Used.Count; i++) stock.Used[i].Arrange(PlaceOf(stock.Used[i].Index));
    }

    ListPlan PlanFor(float across)
    {
        if (plans.TryGetValue(across, out var known)) return known;
        var made = plans[across] = new(Spacing, Lanes);
        var room = Direction.Vector(float.PositiveInfinity, (across - Spacing * (Lanes - 1)) / Lanes);
        foreach (var item in Items) made.Add(Direction.Along(stock.Measure(item, room)), Template(item).FillsLine);
        return made;
    }

    Rect PlaceOf(int index)
    {
        var line = plan!.LineOf(index);
        var share = (breadth - Spacing * (line.Lanes - 1)) / line.Lanes;
        var side = (Direction == Axis.Vertical ? Padding.Left : Padding.Top) + (index - line.First) * (share + Spacing);
        return new(Direction.Vector(start + line.Start, side), Direction.Vector(line.Length, share));
    }

    /// <summary>The scroll at which a point of an entry lies at a point of the window, both without the padding.</summary>
    float ScrollFor(int index, float at, float ofCell)
    {
        var line = PlanFor(breadth).LineOf(index);
        var room = Window - Direction.Along(Padding.Size);
        return line.Start + line.Length * ofCell - room * at;
    }
}
