/*
 * Checks the places that layout nodes give their children, without a running game. The layout
 * cases arrange a parent in a fixed rectangle, then write the children's bounds as one string and
 * compare it with the expected one. The others go through a UiRoot, which derives its unit from
 * the window and lays out what was added to it.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class LayoutTests
{
    static UiNode Box(float width, float height) => new() { Width = width, Height = height };

    static UiNode Box(float width, float height, float grow) => new() { Width = width, Height = height, Grow = grow };

    /// <summary>
    /// Has no width of its own, only its child's, so a row may make it narrower, while a Box keeps
    /// its width.
    /// </summary>
    static UiNode Flexible(float width) => new() { Children = [Box(width, 20)] };

    /// <summary>
    /// Places are x,y,width,height, one for each child, in a parent of 410 by 100. In the first row
    /// three gaps and the two boxes leave 300, split 1 to 3 into 75 and 225. In the second 330
    /// remain for the flexible ones: 20 fits and stays, the longer two get 155 each.
    /// </summary>
    public static TheoryData<string, UiNode, string> Layouts => new()
    {
        { "a row gives what is left to those that grow",
          new Row
          {
              Spacing = 10,
              Children = [Box(50, 20), new UiNode { Grow = 1 }, new UiNode { Grow = 3 }, Box(30, 40)],
          },
          "0,40,50,20 60,0,75,100 145,0,225,100 380,30,30,40" },
        { "where room is lacking, the longest give way first",
          new Row { Spacing = 10, Children = [Flexible(300), Flexible(200), Flexible(20), Box(50, 20)] },
          "0,0,155,100 165,0,155,100 330,0,20,100 360,40,50,20" },
        { "what has nothing to show leaves no gap",
          new Row { Spacing = 10, Gather = Align.Center, Children = [Box(50, 20), new UiNode(), Box(50, 20)] },
          "150,40,50,20 210,0,0,100 210,40,50,20" },
        { "a column stacks and stretches across",
          new Column { Padding = 10, Children = [new UiNode { Height = 20 }, new UiNode { Height = 30, Margin = 5 }] },
          "10,10,390,20 15,35,380,30" },
        { "children gather where the line says",
          new Row
          {
              Gather = Align.End,
              Children = [Box(50, 20), new UiNode { Width = 30, Height = 10, AlignY = Align.End }],
          },
          "330,40,50,20 380,90,30,10" },
        { "a grid has equal cells",
          new Grid { Columns = 2, Spacing = new(10, 20), Children = [new UiNode(), new UiNode(), new UiNode()] },
          "0,0,200,40 210,0,200,40 0,60,200,40" },
        { "by itself a node lays its children over each other",
          new UiNode
          {
              Children = [new UiNode { Width = 10, Height = 10, Align = Align.End }, new UiNode { MaxWidth = 100 }],
          },
          "400,90,10,10 155,0,100,100" },
    };

    [Theory, MemberData(nameof(Layouts))]
    public void Children_get_their_places(string _, UiNode parent, string expected)
    {
        parent.Arrange(new(0, 0, 410, 100));
        Assert.Equal(expected, Places(parent));
    }

    [Fact]
    public void A_change_deep_inside_moves_what_stands_beside_it()
    {
        var inner = Box(50, 20);
        var root = new Row { Children = [new Row { Children = [inner] }, Box(10, 10)] };
        root.Arrange(new(0, 0, 400, 100));
        inner.Width = 80;
        // The rectangle is the same as before, so only the changed width can make the row lay out
        // anew.
        root.Arrange(new(0, 0, 400, 100));
        Assert.Equal("0,0,80,100 80,45,10,10", Places(root));
    }

    [Theory]
    [InlineData(3840, 2160, 1, 2)]
    [InlineData(1280, 720, 1, 2 / 3f)]
    [InlineData(1280, 720, 1.5f, .84f)]
    [InlineData(1280, 720, 2, 1)] // More would leave too little room.
    public void A_small_window_on_a_desktop_with_large_texts_has_them_too(
        int width, int height, float scale, float unit)
    {
        var root = new UiRoot { DesktopScale = scale };
        root.Resize(new(width, height));
        // At a scale of 1 the unit is the window's size over 1920 by 1080, so 1280 / 1920 gives
        // 2/3.
        Assert.Equal(unit, root.Unit, .001f);
    }

    [Fact]
    public void What_lies_in_a_sliding_object_keeps_its_place_there()
    {
        var inner = Box(10, 10);
        var sliding = new UiNode { Padding = 3, Children = [inner] };
        var root = new UiRoot();
        root.Add(sliding);
        root.Resize(new(1280, 720));
        // Runs only as Distinct asks for each distance, so every move is laid out and measured
        // before the next.
        var distances = Enumerable.Range(0, 20).Select(step =>
        {
            sliding.Position = new(step * .3f, 0, 0);
            root.LayOut();
            return Vector2.Round(inner.ToWindow.Translation) - Vector2.Round(sliding.ToWindow.Translation);
        });
        Assert.Single(distances.Distinct());
    }

    static string Places(UiNode parent) =>
        string.Join(" ", parent.Children.Cast<UiNode>().Select(child => Text(child.Bounds)));

    /// <summary>
    /// Invariant, as a decimal comma would look like the start of the next number.
    /// </summary>
    static string Text(Rect place) => FormattableString.Invariant($"{place.X},{place.Y},{place.Width},{place.Height}");
}
