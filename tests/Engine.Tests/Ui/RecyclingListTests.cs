using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class RecyclingListTests : IDisposable
{
    readonly TestGame game = new();
    readonly Value<int> tide = new();

    sealed class Cell : ListCell<int>
    {
        public Cell() => (Width, Height) = (100, 50);

        public int Fillings { get; private set; }

        protected override void Fill(int item) => Watch(Get<Value<int>>(), _ => Fillings++);
    }

    public RecyclingListTests() => game.Host.Stage.Tools.Add(tide);

    public void Dispose() => game.Dispose();

    /// <summary>Shows four entries of 50 at once, with 10 between them.</summary>
    RecyclingList<int, Cell> Open(int count, Action<RecyclingList<int, Cell>>? change = null)
    {
        var list = new RecyclingList<int, Cell>
        {
            Width = 100, Height = 230, Align = Align.Center, Spacing = 10, Items = [.. Enumerable.Range(0, count)],
        };
        change?.Invoke(list);
        game.Host.Ui[UiStackingCategory.Hud].Add(list);
        game.Player.RunFor(.1);
        return list;
    }

    static string Shown(RecyclingList<int, Cell> list) => string.Join(" ", list.All<Cell>()
        .Where(cell => cell.WindowBounds.Overlaps(list.WindowBounds)).Select(cell => cell.Item).Order());

    [Fact]
    public void Few_cells_show_many_entries()
    {
        var list = Open(10_000);
        Assert.Equal("0 1 2 3", Shown(list));
        list.ScrollShare = .5f;
        game.Player.RunFor(.1);
        Assert.Equal("4998 4999 5000 5001", Shown(list));
        game.Player.Press(Key.None);
        list.ScrollShare = 1;
        game.Player.RunFor(.1);
        Assert.Equal("9996 9997 9998 9999", Shown(list));
        Assert.InRange(list.All<Cell>(inactiveToo: true).Count(), 4, 12);
    }

    [Fact]
    public void It_scrolls_by_drag_wheel_and_keys()
    {
        var list = Open(100);
        var middle = list.WindowBounds.Center;
        game.Player.Drag(middle, middle - new System.Numerics.Vector2(0, 100));
        Assert.InRange(list.Scroll, 60, 100);
        game.Player.RunFor(2);
        Assert.InRange(list.Scroll, 120, 800);
        game.Player.Press(Key.End);
        game.Player.RunFor(1);
        Assert.Equal("96 97 98 99", Shown(list));
        game.Player.Scroll(middle, 1);
        game.Player.RunFor(1);
        Assert.Equal(list.Overflow - 150, list.Scroll);
        game.Player.Press(Key.Home);
        game.Player.RunFor(1);
        Assert.Equal(0, list.Scroll);
    }

    [Fact]
    public void A_short_list_stays_where_it_gathers()
    {
        var list = Open(2, list => list.Gather = Align.Center);
        Assert.Equal([60, 120], list.All<Cell>().Select(cell => cell.WindowBounds.Y - list.WindowBounds.Y));
        game.Player.Scroll(list.WindowBounds.Center, -3);
        game.Player.RunFor(1);
        Assert.Equal(0, list.Scroll);
    }

    [Fact]
    public void A_cell_hears_only_what_its_present_entry_watches()
    {
        var list = Open(100);
        list.ScrollShare = 1;
        game.Player.RunFor(.1);
        list.ScrollShare = 0;
        game.Player.RunFor(.1);
        var before = list.All<Cell>(inactiveToo: true).Sum(cell => cell.Fillings);
        tide.Current++;
        var watching = list.All<Cell>(inactiveToo: true).Sum(cell => cell.Fillings) - before;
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
        Assert.Equal("100 102 104 106", Shown(list));
        list.Items = [1, 2, 3];
        game.Player.RunFor(.1);
        Assert.Equal("1 2 3", Shown(list));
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
        Assert.False(replaced.Result);
        game.Player.ClickAt(list.WindowBounds.Center);
        Assert.False(touched.Result);

        var closed = list.JumpToAsync(80, .3f);
        list.Destroy();
        Assert.False(closed.Result);
        Assert.False(Open(0).JumpToAsync(5, .3f).Result);
    }
}
