using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A text that wraps at its own width, and shrinks or ends in "…" where it has too little room.</summary>
public class Label : UiNode
{
    TextPicture? picture;
    (float Width, float Height, float Unit) paintedFor;

    public RichText Text { get; set => SetText(ref field, value); } = RichText.Empty;

    public TextStyle Style { get; set => SetText(ref field, value); } = TextStyles.Body;

    public int MaxLines { get; set => SetText(ref field, value); } = int.MaxValue;

    /// <summary>Share of its size that it may shrink to before it is cut.</summary>
    public float SmallestScale { get; set => SetText(ref field, value); } = .7f;

    /// <summary>Where the text lies if its rectangle is larger.</summary>
    public Vector2 Anchor { get; set; } = new(.5f);

    /// <summary>The text as it is shown, in this rectangle.</summary>
    public TextLayout Layout => Fonts.LayOut(Text, Style, Room(Size.X, Size.Y));

    public Vector2 TextCorner => (Size - Layout.Size) * Anchor;

    Fonts Fonts => Stage.Tools.Get<Fonts>();

    TextRoom Room(float width, float height) => new(width, height) { Lines = MaxLines, SmallestScale = SmallestScale };

    protected override Vector2 MeasureContent(Vector2 available) =>
        Vector2.Min(available, Fonts.LayOut(Text, Style, Room(available.X, float.PositiveInfinity)).Size + new Vector2(.01f));

    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        if (Text.Text.Length == 0) return;
        if (picture is null || paintedFor != (Size.X, Size.Y, unit))
        {
            paintedFor = (Size.X, Size.Y, unit);
            picture = new(Layout, unit);
        }
        DrawPicture(canvas, picture, TextCorner, tint);
    }

    void SetText<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        Set(ref field, value);
        picture = null;
    }
}
