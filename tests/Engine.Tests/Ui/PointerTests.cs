/*
 * Checks what nodes are told when the pointer enters, presses, holds or drags, and which node it
 * reaches. Each test opens its nodes in the centre of the HUD of a game of its own, lets a
 * simulated player act there, and compares the calls that listeners wrote to a shared list, in
 * order.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class PointerTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> told = [];

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Writes down each call in the list it shares with the test, so the order holds across several
    /// listeners too.
    /// </summary>
    sealed class Listener : UiNode, IHoverable, IPressable, IClickable, IHoldable
    {
        readonly List<string> told;

        public Listener(List<string> told)
        {
            this.told = told;
            Width = 100;
            Height = 100;
            BlocksPointer = true;
        }

        public void OnPointerEnter() => told.Add("enter");

        public void OnPointerExit() => told.Add("exit");

        public void OnPress(PointerEvent pointer) => told.Add("press");

        public void OnRelease(PointerEvent pointer) => told.Add("release");

        public void OnClick(PointerEvent pointer) => told.Add("click");

        public void OnHoldBegin(PointerEvent pointer) => told.Add("hold");

        public void OnHoldEnd() => told.Add("end");
    }

    /// <summary>
    /// Runs a few frames before it reads the bounds, since a node has no place in the window until
    /// it has been laid out.
    /// </summary>
    Vector2 Open(UiNode node)
    {
        game.Host.Ui[UiStackingCategory.Hud].Add(new UiNode { Align = Align.Center, Children = [node] });
        game.Player.RunFor(.1);
        return node.WindowBounds.Center;
    }

    [Fact]
    public void A_press_becomes_a_click_a_hold_or_nothing()
    {
        var place = Open(new Listener(told));
        game.Player.ClickAt(place);
        Assert.Equal(["enter", "press", "release", "click"], told);
        told.Clear();
        game.Player.Hold(place, 1);
        // There is no second "enter", as the pointer has stayed since the click. The release comes
        // before the hold, because a press that becomes a hold is given up first, and so no click
        // follows.
        Assert.Equal(["press", "release", "hold", "end"], told);
        told.Clear();
        game.Player.Drag(place, place + new Vector2(200, 0));
        // The drag ends 200 to the right, outside a listener 100 wide. It still hears of the
        // release, but gets no click.
        Assert.Equal(["press", "exit", "release"], told);
    }

    [Fact]
    public void What_is_deaf_hears_nothing_and_nothing_in_it()
    {
        var listener = new Listener(told);
        var place = Open(new UiNode { Interactable = false, Children = [listener] });
        game.Player.ClickAt(place);
        Assert.Empty(told);
        // The deaf node still keeps the pointer for the interface, although nobody is told.
        Assert.True(game.Host.Pointer.HasPointer);
    }

    /// <summary>Otherwise two that make way would ask each other without end.</summary>
    [Fact]
    public void Behind_a_thing_lies_nothing_that_is_in_front_of_it()
    {
        Listener[] things = [new(told), new(told), new(told)];
        // All three lie at the same place, later children in front: 2 over 1 over 0. Behind names
        // only the next one down.
        game.Player.PointAt(Open(new UiNode { Children = [things[0], new UiNode { Children = things[1..] }] }));
        Assert.Equal([things[1]], game.Host.Pointer.Behind<Listener>(things[2]));
        Assert.Equal([things[0]], game.Host.Pointer.Behind<Listener>(things[1]));
    }

    [Fact]
    public void A_drag_belongs_to_the_list_around_and_is_no_click()
    {
        var listeners = Enumerable.Range(0, 9).Select(_ => new Listener(told)).ToList();
        var list = new ScrollArea { Width = 100, Height = 200, Content = new Column { Children = listeners } };
        var place = Open(list);
        game.Player.Drag(place, place - new Vector2(0, 60));
        // A range, as the list need not follow the whole 60 of the drag.
        Assert.InRange(list.Scroll, 30, 70);
        Assert.DoesNotContain("click", told);
        Assert.Contains("release", told);
    }

    [Fact]
    public void The_larger_part_of_a_movement_decides_where_a_swipe_goes()
    {
        var swipes = new List<Vector2>();
        var place = Open(new Panel { Width = 300, Height = 300, Components = [new Swipe(swipes.Add)] });
        game.Player.Drag(place, place + new Vector2(-90, 40));
        game.Player.Drag(place, place + new Vector2(40, 90));
        // The longer axis wins and only its sign is left: (-90, 40) becomes (-1, 0), and (40, 90)
        // becomes (0, 1).
        Assert.Equal([new(-1, 0), new(0, 1)], swipes);
    }
}
