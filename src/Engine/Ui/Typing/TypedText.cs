using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Ui.Typing;

/// <summary>
/// Shows what is typed, with caret and selection. A longer text slides so that the caret is always seen.
/// </summary>
sealed class TypedText : UiNode
{
    const float CaretWidth = 3.5f;

    /// <summary>Seconds from one blink of the caret to the next, and the share of them in which it is seen.</summary>
    const double Blink = 1.1, Seen = .55;

    static readonly SKColor Selection = Palette.Blue.Top.WithAlpha(130);

    readonly TextEditor editor;
    readonly Label label = new() { SmallestScale = 1, MaxLines = RichText.MaxLength, IgnoresLayout = true };
    double lastMove;

    public TypedText(TextEditor editor)
    {
        this.editor = editor;
        Clips = true;
        Children = [label];
    }

    public bool HasCaret { get; set; }

    public bool IsSecret { get; set; }

    public TextLayout Layout => label.Layout;

    /// <summary>In window pixels.</summary>
    public Rect Caret => Rect.Around(CaretPlace, label.ToWindow);

    public int IndexAt(Vector2 windowPoint) => Layout.IndexAt(label.FromWindow(windowPoint));

    /// <summary>Call after anything in the editor has changed.</summary>
    public void Show()
    {
        label.Text = IsSecret ? new string('•', editor.Text.Length) : editor.Text;
        lastMove = Stage.Loop.Now;
        Relayout();
    }

    protected override void ArrangeContent(Rect content)
    {
        var width = editor.AllowsLines ? content.Width : 1e5f;
        var height = editor.AllowsLines ? label.Measure(new(width, float.PositiveInfinity)).Y : content.Height;
        label.Arrange(new(0, 0, width, height));
        var caret = CaretPlace;
        label.Position = new(
            Slide(label.Position.X, caret.X, caret.Right, Size.X),
            Slide(label.Position.Y, caret.Y, caret.Bottom, Size.Y), 0);
    }

    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        if (!HasCaret) return;
        canvas.PushClip(WindowBounds);
        var selected = editor.Start < editor.End ? Layout.Cover(editor.Start, editor.End) : [];
        foreach (var part in selected)
            canvas.Fill(Rect.Around(part.Moved(label.TextCorner), label.ToWindow), Selection, tint);
        if ((Stage.Loop.Now - lastMove) % Blink < Blink * Seen)
            canvas.Fill(Caret, Palette.Ink, tint);
        canvas.PopClip();
    }

    Rect CaretPlace =>
        Layout.CaretAt(editor.Caret).Moved(label.TextCorner) with { Width = CaretWidth };

    /// <summary>The smallest scroll that makes a range visible.</summary>
    static float Slide(float position, float start, float end, float window) =>
        Math.Clamp(position, MathF.Min(-start, window - end), MathF.Max(-start, MathF.Min(0, window - end)));
}
