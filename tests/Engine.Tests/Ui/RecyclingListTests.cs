/*
 * Checks a list that shows many entries with few cells: which entries are seen, how it scrolls,
 * jumps and snaps, and what happens when entries change meanwhile. Tests open a list of numbers in
 * a game of their own, act on it, let time pass so that it can lay out, and compare the entries of
 * the cells inside its bounds. As cells are used again for other entries, some tests also check
 * which cell shows what.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class RecyclingListTests : IDisposable
{
    readonly TestGame game = new();
    /// <summary>
    /// Added to the stage's tools, where the cells find it, so that a test can change one value
    /// that all shown cells watch.
    /// </summary>
    readonly Value<int> tide = new();

    sealed class Cell : ListCell<int>
    {
        public Cell() => (Width, Height) = (100, 50);

        /// <summary>
        /// Goes up whenever the watcher is called, also by a change of the watched value without a
        /// new Fill.
        /// </summary>
        public int Fillings { get; private set; }

        protected override void Fill(int item) => Watch(Get<Value<int>>(), _ => Fillings++);
    }

    public RecyclingListTests() => game.Host.Stage.Tools.AddTool(tide);

    public void Dispose() => game.Dispose();

    /// <summary>Shows four entries of 50 at once, with 10 between them.</summary>
    RecyclingList<int, Cell> Open(
        int count, Action<RecyclingList<int, Cell>>? change = null, bool appearsOneByOne = false, bool snaps = false)
    {
        var list = new RecyclingList<int, Cell>
        {
            Width = 100, Height = 230, Align = Align.Center, Spacing = 10, Items = [.. Enumerable.Range(0, count)],
            AppearsOneByOne = appearsOneByOne, Snaps = snaps,
        };
        // Before the list is added, so that its first layout already knows the change.
        change?.Invoke(list);
        game.Host.Ui[UiStackingCategory.Hud].Add(list);
        game.Player.RunFor(.1);
        return list;
    }

    /// <summary>
    /// A list may keep cells beyond its edges, so only those that overlap it count as seen.
    /// </summary>
    static IEnumerable<Cell> Seen(RecyclingList<int, Cell> list) =>
        list.All<Cell>().Where(cell => cell.WindowBounds.Overlaps(list.WindowBounds));

    /// <summary>
    /// Sorted by entry, since a reused cell can stand anywhere among the children.
    /// </summary>
    static string Items(IEnumerable<Cell> cells) => string.Join(" ", cells.Select(cell => cell.Item).Order());

    static string Shown(RecyclingList<int, Cell> list) => Items(Seen(list));

    [Fact]
    public void Few_cells_show_many_entries()
    {
        var list = Open(10_000);
        Assert.Equal("0 1 2 3", Shown(list));
        // 10,000 entries take 10,000 * 60 - 10 = 599,990, of which 230 are visible. Half of the
        // remaining 599,760 is 299,880, exactly 4998 steps of 60.
        list.ScrollShare = .5f;
        game.Player.RunFor(.1);
        Assert.Equal("4998 4999 5000 5001", Shown(list));
        game.Player.Press(Key.None);
        list.ScrollShare = 1;
        game.Player.RunFor(.1);
        Assert.Equal("9996 9997 9998 9999", Shown(list));
        // Counts the cells put aside as well: their number follows from the height of the list,
        // not from its entries.
        Assert.InRange(list.All<Cell>(inactiveToo: true).Count(), 4, 12);
    }

    [Fact]
    public void It_scrolls_by_drag_wheel_and_keys()
    {
        var list = Open(100);
        var middle = list.WindowBounds.Center;
        game.Player.Drag(middle, middle - new Vector2(0, 100));
        Assert.InRange(list.Scroll, 60, 100);
        game.Player.RunFor(2);
        // The list runs on after it is let go, so it gets further than the drag itself took it.
        Assert.InRange(list.Scroll, 120, 800);
        game.Player.Press(Key.End);
        game.Player.RunFor(1);
        Assert.Equal("96 97 98 99", Shown(list));
        game.Player.Scroll(middle, 1);
        game.Player.RunFor(1);
        // One notch moves the list by 150, here back from the very end.
        Assert.Equal(list.Overflow - 150, list.Scroll);
        game.Player.Press(Key.Home);
        game.Player.RunFor(1);
        Assert.Equal(0, list.Scroll);
    }

    [Fact]
    public void A_short_list_stays_where_it_gathers()
    {
        var list = Open(2, list => list.Gather = Align.Center);
        // Two entries take 110 of 230. Half of the remaining 120 lies above them, and the second
        // follows 60 later.
        Assert.Equal([60, 120], list.All<Cell>().Select(cell => cell.WindowBounds.Y - list.WindowBounds.Y));
        game.Player.Scroll(list.WindowBounds.Center, -3);
        game.Player.RunFor(1);
        Assert.Equal(0, list.Scroll);
    }

    [Fact]
    public void A_cell_hears_only_what_its_present_entry_watches()
    {
        var list = Open(100);
        // To the end and back, so that cells have been filled for several entries and some may lie
        // aside.
        list.ScrollShare = 1;
        game.Player.RunFor(.1);
        list.ScrollShare = 0;
        game.Player.RunFor(.1);
        var before = list.All<Cell>(inactiveToo: true).Sum(cell => cell.Fillings);
        tide.Current++;
        var watching = list.All<Cell>(inactiveToo: true).Sum(cell => cell.Fillings) - before;
        // One call for each active cell. A watch left from an earlier entry, or one in a cell put
        // aside, would make it more.
        Assert.Equal(list.All<Cell>().Count(), watching);
    }

    [Fact]
    public void New_entries_leave_the_list_where_it_is()
    {
        var list = Open(100);
        game.Host.Loop.Post(() => list.JumpToAsync(50));
        game.Player.RunFor(.1);
        Assert.Equal("50 51 52 53", Shown(list));
        list.Items = [.. Enumerable.Range(0, 60).Select(entry => entry * 2)];
        game.Player.RunFor(.1);
        // The list keeps its place, not its entry: at index 50 there is now 100.
        Assert.Equal("100 102 104 106", Shown(list));
        list.Items = [1, 2, 3];
        game.Player.RunFor(.1);
        // Three entries need no scrolling, so the list cannot stay as far down as it was.
        Assert.Equal("1 2 3", Shown(list));
        list.Items = [.. Enumerable.Range(0, 50)];
        // Set before the new entries have been laid out, and still reaches their end.
        list.ScrollShare = 1;
        game.Player.RunFor(.1);
        Assert.Equal("46 47 48 49", Shown(list));
    }

    [Fact]
    public void Whoever_waits_for_a_jump_goes_on()
    {
        var list = Open(100);
        var arrives = list.JumpToAsync(20, .3f);
        game.Player.RunFor(.5);
        Assert.True(arrives.Result);
        Assert.Equal("20 21 22 23", Shown(list));

        var replaced = list.JumpToAsync(40, .3f);
        var touched = list.JumpToAsync(60, .3f, at: .5f);
        game.Player.RunFor(.1);
        // A newer jump ends the older one, whose waiter learns that it has not arrived.
        Assert.False(replaced.Result);
        // Only .1 of .3 seconds have passed, so the click meets the list on its way and stops it.
        game.Player.ClickAt(list.WindowBounds.Center);
        Assert.False(touched.Result);

        var closed = list.JumpToAsync(80, .3f);
        list.Destroy();
        // No frame runs after Destroy, so it must end the waiting by itself.
        Assert.False(closed.Result);
        Assert.False(Open(0).JumpToAsync(5, .3f).Result);
    }

    [Fact]
    public void Entries_that_come_because_a_cell_has_left_are_shown()
    {
        var list = Open(100);
        list.CellHidden = _ =>
        {
            // Cleared first, because the new entries can hide further cells, which would call this
            // again in the midst of it.
            list.CellHidden = null;
            list.Items = [1, 2, 3];
            list.JumpToAsync(0);
        };
        list.ScrollShare = 1;
        game.Player.RunFor(.1);
        Assert.Equal("1 2 3", Shown(list));
    }

    [Fact]
    public void Entries_that_stay_or_change_in_place_keep_their_cells()
    {
        var list = Open(4);
        var cells = list.All<Cell>().ToDictionary(cell => cell.Item);
        list.Items = [0, 2, 3];
        game.Player.RunFor(.1);
        // Entry 1 is gone, and those after it move up with their cells instead of being filled
        // into others.
        Assert.Equal([cells[0], cells[2], cells[3]], Enumerable.Range(0, 3).Select(list.CellAt));
        list.Items = [5, 2, 6];
        game.Player.RunFor(.1);
        // 5 and 6 take over the cells of 0 and 3, as they stand in the same places.
        Assert.Equal([cells[0], cells[2], cells[3]], Enumerable.Range(0, 3).Select(list.CellAt));
    }

    [Fact]
    public void Entries_appear_one_by_one_and_the_list_goes_along()
    {
        var list = Open(8, list => list.Height = 110, appearsOneByOne: true);
        Assert.Equal("", Full(list));
        // A height of 110 has room for two entries. The list follows those that appear, and so
        // ends at 6 and 7 without being scrolled.
        game.Player.Until(() => list.Appeared.IsCompleted, limit: 4);
        Assert.Equal("6 7", Full(list));
        list.ScrollShare = 0;
        game.Player.RunFor(.1);
        Assert.Equal("0 1", Full(list));
    }

    /// <summary>Steps of a dialog's life, while its entries are still appearing.</summary>
    [Theory]
    [InlineData("refill")]
    [InlineData("jump")]
    [InlineData("touch")]
    [InlineData("empty")]
    [InlineData("hide")]
    [InlineData("refill jump touch")]
    [InlineData("jump empty refill")]
    [InlineData("hide refill jump")]
    public void Whatever_happens_while_it_fills_all_entries_are_there_in_the_end(string steps)
    {
        var list = Open(20, appearsOneByOne: true);
        foreach (var step in steps.Split(' '))
        {
            switch (step)
            {
                case "refill": list.Items = [.. Enumerable.Range(100, 30)]; break;
                case "jump": _ = list.JumpToAsync(15, .2f); break;
                case "touch": game.Player.ClickAt(list.WindowBounds.Center); break;
                case "empty": list.Items = []; break;
                case "hide": list.Active = false; break;
            }
            // Much shorter than the entries take to appear, so each step meets a list still at
            // work.
            game.Player.RunFor(.03);
        }
        list.Active = true;
        game.Player.RunFor(8);
        Assert.True(list.Appeared.IsCompleted);
        Assert.Equal(Shown(list), Full(list));
        // Without this, a list that shows nothing at all would pass the comparison above, as both
        // texts would be empty.
        Assert.Equal(list.Items.Count == 0, Full(list) == "");
    }

    [Fact]
    public void Closing_a_list_that_fills_ends_all_waiting()
    {
        var list = Open(20, appearsOneByOne: true);
        var jump = list.JumpToAsync(10, 1);
        list.Destroy();
        game.Player.RunFor(.1);
        // Both must end, or whoever awaits the jump or the entries of a closed list would wait
        // forever.
        Assert.True(jump.IsCompleted && list.Appeared.IsCompleted);
    }

    [Fact]
    public void Nobody_waits_for_the_entries_of_an_empty_list() =>
        Assert.True(Open(0, appearsOneByOne: true).Appeared.IsCompleted);

    [Fact]
    public void It_comes_to_rest_with_an_entry_in_the_middle()
    {
        var snapped = new List<int>();
        var list = Open(20, snaps: true);
        list.Snapped = snapped.Add;
        var center = list.WindowBounds.Center;
        game.Player.Drag(center, center - new Vector2(0, 80), frames: 60);
        game.Player.RunFor(3);
        // Snapped must have been called just once, and its index leads to the cell that has to be
        // in the middle.
        var middle = list.CellAt(Assert.Single(snapped))!;
        Assert.Equal(list.WindowBounds.Center.Y, middle.WindowBounds.Center.Y, 1f);
    }

    [Fact]
    public void A_notch_or_a_key_brings_the_next_entry_to_the_middle()
    {
        var list = Open(20, snaps: true);
        var center = list.WindowBounds.Center;
        game.Player.Scroll(center, -1);
        game.Player.RunFor(1);
        // In a list that snaps, a notch goes one entry further, 50 and the gap of 10, and so does
        // a key.
        Assert.Equal(60, list.Scroll);
        game.Player.Press(Key.Down);
        game.Player.RunFor(1);
        Assert.Equal(120, list.Scroll);
        // Parts of a notch add up: ten tenths bring the list one entry on, not ten and not none.
        for (var part = 0; part < 10; part++) game.Player.Scroll(center, -.1f);
        game.Player.RunFor(2);
        Assert.Equal(180, list.Scroll, 1f);
    }

    sealed class Heading : ListCell<string>
    {
        public Heading() => Height = 30;

        protected override void Fill(string item) { }
    }

    /// <summary>As high as its text is long.</summary>
    sealed class Word : ListCell<string>
    {
        /// <summary>
        /// Set at each filling, as a reused cell would otherwise keep the height of its former
        /// word.
        /// </summary>
        protected override void Fill(string item) => MinHeight = 10 * item.Length;
    }

    [Fact]
    public void Cells_of_several_kinds_and_sizes_share_a_list()
    {
        var heading = new CellTemplate<string>(() => new Heading()) { FillsLine = true };
        var word = new CellTemplate<string>(() => new Word());
        var list = new RecyclingList<string>
        {
            Width = 210, Height = 400, Lanes = 2, Spacing = 10, Template = item => item == "" ? heading : word,
            Items = ["", "ab", "abcd", "abc", "", "a"],
        };
        game.Host.Ui[UiStackingCategory.Hud].Add(list);
        game.Player.RunFor(.1);
        // Two lanes share 210 less a gap, 100 each. "ab" would need only 20 but gets the 40 of
        // "abcd" beside it. "abc" stays alone in its line, since the heading after it takes a
        // whole one.
        Rect[] expected =
        [
            new(0, 0, 210, 30),
            new(0, 40, 100, 40), new(110, 40, 100, 40),
            new(0, 90, 100, 30),
            new(0, 130, 210, 30),
            new(0, 170, 100, 10),
        ];
        Assert.Equal(expected, Enumerable.Range(0, 6).Select(index => list.CellAt(index)!.Bounds));
    }

    /// <summary>What is seen in its full size.</summary>
    static string Full(RecyclingList<int, Cell> list) => Items(Seen(list).Where(cell => cell.Scale.X > .9f));
}
