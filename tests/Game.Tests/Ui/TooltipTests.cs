/*
 * Tests when a tooltip appears, what it explains and where it is placed. Show puts an icon on the
 * stage, Rest moves the pointer to its centre and lets time pass, and Bubble then tells what can
 * be read. The durations matter: they lie on either side of the delays being tested.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class TooltipTests : IDisposable
{
    readonly TestIsland island = new();

    /// <summary>Waits until the loading screen no longer takes the pointer.</summary>
    public TooltipTests() => island.Player.RunFor(1);

    /// <summary>
    /// Finds only a fully opaque bubble, so one that is still fading in or out counts as none.
    /// </summary>
    TooltipBubble? Bubble => island.Player.Find<TooltipBubble>(bubble => bubble.Opacity == 1);

    public void Dispose() => island.Dispose();

    [Fact]
    public void Whoever_rests_on_something_reads_about_it_and_then_about_its_neighbours_at_once()
    {
        var (bread, wheat) = (Show("bread", new(600, 600)), Show("wheat", new(900, 600)));

        // A rest of .2 seconds is too short for the first tooltip, and .6 more is enough. Once one
        // is open, .2 seconds must do for the neighbour.
        Rest(bread, .2);
        Assert.Null(Bubble);
        Rest(bread, .6);
        Assert.Same(bread, Bubble!.Source.At);
        Rest(wheat, .2);
        Assert.Same(wheat, Bubble!.Source.At);
        island.Player.PointAt(new(600, 900));
        island.Player.RunFor(.2);
        Assert.Null(Bubble);
    }

    [Fact]
    public void A_toast_that_slides_over_a_resting_pointer_interrupts_no_reading()
    {
        var bread = Show("bread", new(600, 600));
        Rest(bread, 1);
        var read = Bubble;
        // The toast takes the pointer from the icon without the pointer moving. The same bubble
        // object has to survive both its coming and its going; only real movement closes it.
        var toast = new UiNode { BlocksPointer = true };
        island.Player.Ui[UiStackingCategory.InGameNotification].Add(toast);
        island.Player.RunFor(1);
        toast.Destroy();
        island.Player.RunFor(1);
        Assert.Same(read, Bubble);
        island.Player.PointAt(new(600, 900));
        island.Player.RunFor(.3);
        Assert.Null(Bubble);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1848, 0)]
    [InlineData(1000, 500)]
    [InlineData(0, 1008)]
    [InlineData(1848, 1008)]
    public void It_stays_in_the_window_and_covers_nothing_it_speaks_of(int x, int y)
    {
        var bread = Show("bread", new(x, y));
        Rest(bread, 1);
        var place = Bubble!.WindowBounds;
        // Within has to give back the same rectangle, which shows that the bubble already lies
        // inside the 1920 by 1080 window. The cases put the icon in the corners and near the
        // middle.
        Assert.Equal(place, place.Within(new(0, 0, 1920, 1080)));
        Assert.False(place.Overlaps(bread.WindowBounds));
    }

    [Fact]
    public void Of_two_objects_in_each_other_the_inner_one_is_explained_until_the_pointer_leaves_it()
    {
        var bread = Show("bread", new(600, 600));
        var around = new UiNode { Components = [new TooltipController(() => new TooltipTitled())] };
        island.Player.Ui[UiStackingCategory.Tutorial].Add(around);
        bread.MoveTo(around);

        Rest(bread, 1);
        Assert.Same(bread, Bubble!.Source.At);
        // This point is off the bread but still on the surrounding node, so the outer tooltip
        // takes over.
        island.Player.PointAt(new(900, 900));
        island.Player.RunFor(1);
        Assert.Same(around, Bubble!.Source.At);
    }

    void Rest(UiNode at, double seconds)
    {
        island.Player.PointAt(at.WindowBounds.Center);
        island.Player.RunFor(seconds);
    }

    ItemIcon Show(string resource, Vector2 place)
    {
        var item = TestIsland.Design.Resources[resource].Item;
        var icon = new ItemIcon(item) { Align = Align.Start, Position = new(place, 0) };
        island.Player.Ui[UiStackingCategory.Tutorial].Add(icon);
        // Lets a moment pass after adding the icon, before callers read its WindowBounds to aim
        // the pointer.
        island.Player.RunFor(.1);
        return icon;
    }
}
