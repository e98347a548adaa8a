using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A text that wraps at its own width, and shrinks or ends in "…" where it has too little room.</summary>
public class Label : UiNode
{
    /// <summary>No text shrinks below this size in layout units: 11 pixels in the smallest window.</summary>
    const float SmallestSize = 20;

    TextLayout? layout;
    TextPicture? picture;

    public static implicit operator Label(string text) => new() { Text = text };

    public RichText Text { get; set => Set(ref field, value); } = RichText.Empty;

    /// <summary>Null inherits the style of the surrounding button, title or card.</summary>
    public TextStyle? Style { get; set => Set(ref field, value); }

    /// <summary>By default, more than any text has on purpose. A picture of thousands would take gigabytes.</summary>
    public int MaxLines { get; set => Set(ref field, value); } = 100;

    /// <summary>Share of its size that it may shrink to before it is cut.</summary>
    public float SmallestScale { get; set => Set(ref field, value); } = .7f;

    /// <summary>The text as it is shown, in this rectangle.</summary>
    public TextLayout Layout => layout ??= LayOut(Size);

    /// <summary>Where the text begins if the rectangle is larger: its lines say on which side it lies.</summary>
    public Vector2 TextCorner
    {
        get
        {
            var side = Layout.Style.Align switch { TextAlign.Left => 0, TextAlign.Right => 1, _ => .5f };
            return (Size - Layout.Size) * new Vector2(side, .5f);
        }
    }

    protected override Vector2 MeasureContent(Vector2 available) =>
        Text.Text == "" ? Vector2.Zero : Vector2.Min(available, LayOut(available).Size + new Vector2(.01f));

    protected override void ArrangeContent(Rect content)
    {
        layout = null;
        picture = null;
    }

    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        if (Text.Text == "") return;
        if (picture?.Unit != unit) picture = new(Layout, unit);
        DrawPicture(canvas, picture, TextCorner, tint);
    }

    TextLayout LayOut(Vector2 room)
    {
        var style = Style ?? StyleAround();
        var smallest = Math.Clamp(SmallestSize / style.Size, SmallestScale, 1);
        var constraints = new TextConstraints(room.X, room.Y) { Lines = MaxLines, SmallestScale = smallest };
        return Stage.Tools.Get<Fonts>().LayOut(Text, style, constraints);
    }

    TextStyle StyleAround()
    {
        for (var at = Parent; at is not null; at = at.Parent)
            if (at is UiNode { TextStyle: { } style }) return style;
        return TextStyles.Body;
    }
}
