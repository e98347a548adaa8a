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

/// <summary>A list of any length. Only visible entries have cells, which are reused as it scrolls.</summary>
public class RecyclingList<T> : ScrollView
{
    readonly CellPool<T> pool;
    readonly ListEntranceAnimation<T> appearance;
    readonly Dictionary<float, ListLayout> plans = [];
    ListLayout? plan;
    Rect room;
    Vector2? firstSize;
    bool isStale, isFilling;
    int snapped = -1;
    (int Index, float At, float OfCell)? wanted;

    public RecyclingList()
    {
        appearance = new(this);
        pool = new(Strip, item => Template(item), () => Direction)
        {
            Shown = OnCellShown, Hidden = cell => CellHidden?.Invoke(cell),
        };
    }

    /// <summary>Setting new entries keeps the scroll position; use <see cref="JumpToAsync"/> to change it.</summary>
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

    /// <summary>Tells an entry's length at a breadth, for long lists that can do so without filling a cell.</summary>
    public Func<T, float, float>? LengthOf { get; init; }

    public float Spacing { get; init; }

    /// <summary>How many entries lie side by side.</summary>
    public int Lanes { get; init; } = 1;

    /// <summary>Where the entries gather if they don't fill the list.</summary>
    public Align Gather { get; set => Set(ref field, value); } = Align.Start;

    /// <summary>Whether the entries appear one after another when the list is first seen.</summary>
    public bool AppearsOneByOne { get; init; }

    /// <summary>Ends when all of them are there; at once if there are none.</summary>
    public Task Appeared => Items.Count == 0 ? Task.CompletedTask : appearance.Ended;

    /// <summary>Whether an entry always comes to rest in the middle; <see cref="Snapped"/> tells which.</summary>
    public bool Snaps { get; init => Motion.Snap = (field = value) ? NearestRest : null; }

    public Action<int>? Snapped { get; set; }

    /// <summary>Called for each entry that comes into sight, also after a reload.</summary>
    public Action<ListCell<T>>? CellShown { get; set; }

    public Action<ListCell<T>>? CellHidden { get; set; }

    /// <summary>
    /// The entries that are seen, at least in part; the last one is before the first if there are none.
    /// </summary>
    public (int First, int Last) Visible => plan?.Within(Scroll, Scroll + Window) ?? (0, -1);

    /// <summary>Whether an entry is seen completely.</summary>
    public bool IsWhole(int index) =>
        plan is not null && plan.PointOf(index, 0) >= Scroll && plan.PointOf(index, 1) <= Scroll + Window;

    /// <summary>Where an entry reaches out of sight: −1 at the start of the list, 1 at its end, 0 nowhere.</summary>
    public int SideOf(int index) =>
        plan is null || index < 0 || index >= plan.Count ? 0
        : plan.PointOf(index, 0) < Scroll - .5f ? -1
        : plan.PointOf(index, 1) > Scroll + Window + .5f ? 1
        : 0;

    /// <summary>Nothing while the entry is out of sight.</summary>
    public ListCell<T>? CellAt(int index) => pool.At(index);

    /// <summary>Shows everything anew, for when entries have changed inside.</summary>
    public void Reload()
    {
        plans.Clear();
        plan = null;
        firstSize = null;
        isStale = true;
        Relayout();
    }

    /// <summary>Fills only the cells that are seen. Entries must have kept their number and their lengths.</summary>
    public void Refresh()
    {
        if (!isStale) pool.Refresh(Items);
    }

    /// <summary>
    /// Brings an entry into sight. Ends in any case; the answer is whether it arrived or something else moved the list.
    /// </summary>
    /// <param name="at">The point of the window where the entry goes: 0 its beginning, 1 its end.</param>
    /// <param name="ofCell">The point of the entry that goes there; the same one if not given.</param>
    public Task<bool> JumpToAsync(
        int index, float seconds = 0, float at = 0, float? ofCell = null, Ease ease = Ease.OutCubic)
    {
        if (Items.Count == 0) return Task.FromResult(false);
        index = Math.Clamp(index, 0, Items.Count - 1);
        if (IsEnabled && !room.IsEmpty)
        {
            if (plan is null) MakePlan();
            return Motion.JumpAsync(ScrollFor(index, at, ofCell ?? at), seconds, ease);
        }
        wanted = (index, at, ofCell ?? at);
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
        pool.Clear();
    }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        // Such a list takes the room that it is given: measuring it at every breadth tried would cost too much.
        if (Items.Count == 0 || LengthOf is not null) return Vector2.Zero;
        firstSize ??= pool.Measure(Items[0], available);
        var across = Direction.Across(firstSize.Value) * Lanes + Spacing * (Lanes - 1);
        across = MathF.Min(across, Direction.Across(available));
        return Vector2.Min(available, Direction.Vector(PlanFor(across).Length, across));
    }

    protected override void ArrangeContent(Rect content)
    {
        room = content;
        MakePlan();
        if (wanted is { } jump) Motion.PutAt(ScrollFor(jump.Index, jump.At, jump.OfCell));
        wanted = null;
        ShowScrolled();
        if (AppearsOneByOne && Items.Count > 0) appearance.Start();
    }

    private protected override void ShowScrolled()
    {
        base.ShowScrolled();
        if (plan is not { } shown) return;
        if (isFilling)
        {
            Relayout();
            return;
        }
        // Cells are filled a little ahead, so that their images have arrived when they are seen.
        var ahead = Clips ? 90 : Window;
        var (first, last) = shown.Within(Scroll - ahead, Scroll + Window + ahead);
        var wasStale = isStale;
        isStale = false;
        isFilling = true;
        try
        {
            if (wasStale) pool.Refill(Items, first, last);
            else pool.Show(Items, first, last);
        }
        finally
        {
            isFilling = false;
        }
        // What waited for a cell to go may have brought other entries: the next layout shows them.
        if (plan != shown) return;
        for (var i = 0; i < pool.Used.Count; i++) pool.Used[i].ArrangeWithMargin(shown.PlaceOf(pool.Used[i].Index));
    }

    /// <summary>To the next entry, if one always rests in the middle.</summary>
    private protected override float Step =>
        Snaps && plan is { Count: > 1 } ? plan.PointOf(1, .5f) - plan.PointOf(0, .5f) : base.Step;

    private protected override void OnRested()
    {
        if (!Snaps || plan is not { Count: > 0 } || snapped == Nearest(Scroll)) return;
        snapped = Nearest(Scroll);
        Snapped?.Invoke(snapped);
    }

    /// <summary>Shows what was to appear later.</summary>
    internal void ShowHidden()
    {
        foreach (var cell in pool.Used) appearance.Prepare(cell);
    }

    void OnCellShown(ListCell<T> cell)
    {
        if (AppearsOneByOne) appearance.Prepare(cell);
        CellShown?.Invoke(cell);
    }

    void MakePlan()
    {
        plan = PlanFor(Direction.Across(room.Size));
        var (before, after) = FreeEnds(plan, Direction.Along(room.Size));
        plan.Corner = room.Position + Direction.Vector(before, 0);
        SetLength(before + plan.Length + after + Direction.Along(Padding.Size));
    }

    ListLayout PlanFor(float across)
    {
        if (plans.TryGetValue(across, out var known)) return known;
        var made = plans[across] = new(Direction, across, Spacing, Lanes);
        foreach (var item in Items)
        {
            var fillsLine = Template(item).FillsLine;
            var breadth = made.LaneBreadth(fillsLine ? 1 : Lanes);
            made.Add(LengthOf?.Invoke(item, breadth) ?? pool.LengthAt(breadth, item), fillsLine);
        }
        return made;
    }

    /// <summary>The room before and behind the entries.</summary>
    (float Before, float After) FreeEnds(ListLayout entries, float window)
    {
        if (Snaps && entries.Count > 0)
            return ((window - entries.LengthOf(0)) / 2, (window - entries.LengthOf(entries.Count - 1)) / 2);
        var spare = MathF.Max(0, window - entries.Length);
        return (Gather switch { Align.Center => spare / 2, Align.End => spare, _ => 0 }, 0);
    }

    /// <summary>The scroll at which a point of an entry lies at a point of the room between the padding.</summary>
    float ScrollFor(int index, float at, float ofCell) =>
        plan!.PointOf(index, ofCell) - Direction.Along(room.Position) - Direction.Along(room.Size) * at;

    float NearestRest(float scroll) => plan is { Count: > 0 } ? ScrollFor(Nearest(scroll), .5f, .5f) : scroll;

    int Nearest(float scroll) =>
        Math.Clamp(plan!.Within(scroll + Window / 2, scroll + Window / 2 + 1).First, 0, plan.Count - 1);
}
