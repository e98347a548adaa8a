using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui;

/// <summary>
/// A rectangle of the interface, sized and aligned within the room that its parent gives it. By default it stacks its
/// children on top of each other. Position, rotation and scale move the finished rectangle without a new layout.
/// </summary>
public class UiNode : SceneObject
{
    Vector2 measuredFor, wanted;
    Rect slot;
    bool isMeasured, needsLayout = true, needsLook = true;
    Picture? look;
    (int Width, int Height) paintedSize;

    // ---- Layout properties, in layout units ----

    public float? Width { get; set => Set(ref field, value); }

    public float? Height { get; set => Set(ref field, value); }

    public float MinWidth { get; set => Set(ref field, value); }

    public float MinHeight { get; set => Set(ref field, value); }

    public float MaxWidth { get; set => Set(ref field, value); } = float.PositiveInfinity;

    public float MaxHeight { get; set => Set(ref field, value); } = float.PositiveInfinity;

    /// <summary>Its share of what a row or column has left over.</summary>
    public float Grow { get; set => Set(ref field, value); }

    public Align AlignX { get; set => Set(ref field, value); }

    public Align AlignY { get; set => Set(ref field, value); }

    /// <summary>Both alignments at once.</summary>
    public Align Align { init => (AlignX, AlignY) = (value, value); }

    public Edges Margin { get; set => Set(ref field, value); }

    public Edges Padding { get; set => Set(ref field, value); }

    /// <summary>The parent's layout skips it: it keeps its current place.</summary>
    public bool IgnoresLayout { get; set => Set(ref field, value); }

    /// <summary>How texts in it look that have no style of their own.</summary>
    public TextStyle? TextStyle
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            RelayoutAll();
        }
    }

    // ---- Appearance: none of this costs a new layout or a new painting ----

    public float Opacity { get; set; } = 1;

    public Tint Tint { get; set; } = Tint.None;

    /// <summary>0 as painted, 1 white. It is apart from the tint, so that a flash leaves that alone.</summary>
    public float FlashAmount { get; set; }

    /// <summary>The point that it turns and scales around: 0 to 1 of its size.</summary>
    public Vector2 Pivot { get; set; } = new(.5f);

    /// <summary>Like <see cref="SceneObject.Scale"/>, but permanent: its pictures are painted at that size.</summary>
    public float Zoom { get; internal set; } = 1;

    /// <summary>Children are cut off at its edge.</summary>
    public bool Clips { get; set; }

    // ---- Pointer ----

    /// <summary>If false, it and its children are visible but ignore the pointer.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>If false, it ignores the pointer, as if its children lay there alone.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>The pointer doesn't reach what lies behind.</summary>
    public bool BlocksPointer { get; set; }

    // ---- Result ----

    /// <summary>Where the layout has put it, relative to its parent.</summary>
    public Rect Bounds { get; private set; }

    public Vector2 Size => Bounds.Size;

    /// <summary>From its own layout units to window pixels, as last drawn.</summary>
    public Matrix3x2 ToWindow { get; private set; } = Matrix3x2.Identity;

    /// <summary>What encloses it in the window, in pixels.</summary>
    public Rect WindowBounds => Rect.Around(new Rect(Vector2.Zero, Size), ToWindow);

    protected internal IEnumerable<UiNode> Placed
    {
        get
        {
            foreach (var child in Children)
                if (child is UiNode { Active: true, IgnoresLayout: false } node) yield return node;
        }
    }

    /// <summary>Requests a new layout, after a change that affects its size.</summary>
    public void Relayout()
    {
        for (var at = this; at is { needsLayout: false } or { isMeasured: true }; at = at.Parent as UiNode)
        {
            at.needsLayout = true;
            at.isMeasured = false;
        }
    }

    /// <summary>Requests a new picture, after a change that doesn't affect its size.</summary>
    public void Repaint() => needsLook = true;

    /// <summary>The size it wants to have when it may take <paramref name="available"/>.</summary>
    public Vector2 Measure(Vector2 available)
    {
        var room = new Vector2(Width ?? MathF.Min(available.X, MaxWidth), Height ?? MathF.Min(available.Y, MaxHeight));
        if (isMeasured && IsEnough(room)) return wanted;
        isMeasured = true;
        measuredFor = room;
        var content = MeasureGuarded(Vector2.Max(Vector2.Zero, room - Padding.Size)) + Padding.Size;
        return wanted = new(
            Width ?? Math.Clamp(content.X, MinWidth, MathF.Max(MinWidth, MaxWidth)),
            Height ?? Math.Clamp(content.Y, MinHeight, MathF.Max(MinHeight, MaxHeight)));
    }

    public void Arrange(Rect room)
    {
        if (!needsLayout && room == slot) return;
        slot = room;
        needsLayout = false;
        var size = AlignX == Align.Stretch && AlignY == Align.Stretch ? room.Size : Measure(room.Size);
        var (x, width) = Along(AlignX, room.X, room.Width, size.X, Width, MaxWidth);
        var (y, height) = Along(AlignY, room.Y, room.Height, size.Y, Height, MaxHeight);
        var resized = Bounds.Size != new Vector2(width, height);
        Bounds = new(x, y, width, height);
        if (resized) Repaint();
        var content = new Rect(Padding.Left, Padding.Top,
            MathF.Max(0, width - Padding.Size.X), MathF.Max(0, height - Padding.Size.Y));
        Guard.Run(this, content, static (self, room) => self.ArrangeContent(room));
        foreach (var child in Children)
            if (child is UiNode { Active: true, IgnoresLayout: true } free) free.Arrange(free.slot);
        if (resized) OnResized();
    }

    internal Vector2 MeasureWithMargin(Vector2 available) =>
        Measure(Vector2.Max(Vector2.Zero, available - Margin.Size)) + Margin.Size;

    internal void ArrangeWithMargin(Rect room) => Arrange(new(
        room.X + Margin.Left, room.Y + Margin.Top,
        MathF.Max(0, room.Width - Margin.Size.X), MathF.Max(0, room.Height - Margin.Size.Y)));

    /// <summary>The room its content needs, without padding.</summary>
    protected virtual Vector2 MeasureContent(Vector2 available)
    {
        var size = Vector2.Zero;
        foreach (var child in Placed) size = Vector2.Max(size, child.MeasureWithMargin(available));
        return size;
    }

    protected virtual void ArrangeContent(Rect content)
    {
        foreach (var child in Placed) child.ArrangeWithMargin(content);
    }

    protected virtual void OnResized() { }

    /// <summary>
    /// Its own picture, behind its children: <paramref name="width"/> × <paramref name="height"/> window pixels.
    /// </summary>
    protected virtual Picture? Look(int width, int height) => null;

    /// <summary>Draws itself and what is in it, where it was last located.</summary>
    internal void Draw(UiCanvas canvas, Tint tint, float unit)
    {
        tint = tint.Over(Tint, Opacity);
        if (tint.IsInvisible) return;
        if (FlashAmount > tint.Flash) tint = tint with { Flash = FlashAmount };
        unit *= Zoom;
        Guard.Run(this, (canvas, tint, unit), static (self, with) => self.DrawSelf(with.canvas, with.tint, with.unit));
        if (Clips) canvas.PushClip(WindowBounds);
        for (var i = 0; i < Children.Count; i++)
            if (Children[i] is UiNode { Active: true } node) node.Draw(canvas, tint, unit);
        if (Clips) canvas.PopClip();
    }

    protected virtual void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        var size = ((int)MathF.Round(Size.X * unit), (int)MathF.Round(Size.Y * unit));
        if (needsLook || size != paintedSize)
        {
            needsLook = false;
            paintedSize = size;
            look = size is { Item1: > 0, Item2: > 0 } && Look(size.Item1, size.Item2) is { } picture
                ? picture with { Unit = unit }
                : null;
        }
        if (look is not null) DrawPicture(canvas, look, Vector2.Zero, tint);
    }

    /// <summary>Draws a picture with its corner at a point of this rectangle.</summary>
    protected void DrawPicture(UiCanvas canvas, Picture picture, Vector2 corner, Tint tint)
    {
        var place = Matrix3x2.CreateScale(1 / picture.Unit) * Matrix3x2.CreateTranslation(corner) * ToWindow;
        canvas.Draw(canvas.Find(picture), place, tint);
    }

    /// <summary>Works out where it and all that is in it lie in the window.</summary>
    internal void Locate(Matrix3x2 parent)
    {
        var pivot = Size * Pivot;
        var local = Matrix3x2.CreateTranslation(Bounds.Position + new Vector2(Position.X, Position.Y));
        var isPlain = Scale == Vector3.One && Rotation == Quaternion.Identity;
        if (!isPlain || Zoom != 1)
        {
            var turn = 2 * MathF.Atan2(Rotation.Z, Rotation.W);
            local = Matrix3x2.CreateTranslation(-pivot) * Matrix3x2.CreateScale(Scale.X * Zoom, Scale.Y * Zoom)
                * Matrix3x2.CreateRotation(turn) * Matrix3x2.CreateTranslation(pivot) * local;
        }
        ToWindow = local * parent;
        // By whole pixels, so that everything in a sliding object keeps its place there and stays sharp.
        if (isPlain && parent.Translation == Vector2.Round(parent.Translation))
            ToWindow = ToWindow with { Translation = Vector2.Round(ToWindow.Translation) };
        for (var i = 0; i < Children.Count; i++)
            if (Children[i] is UiNode { Active: true } node) node.Locate(ToWindow);
    }

    /// <summary>A point of the window in its own layout units.</summary>
    public Vector2 FromWindow(Vector2 point) =>
        Matrix3x2.Invert(ToWindow, out var inverse) ? Vector2.Transform(point, inverse) : Vector2.Zero;

    protected override void ChildChanged() => Relayout();

    /// <summary>A node that throws takes no room; its siblings are unaffected.</summary>
    Vector2 MeasureGuarded(Vector2 available)
    {
        try
        {
            return MeasureContent(available);
        }
        catch (Exception exception)
        {
            Log.Exception(GetType(), exception);
            return Vector2.Zero;
        }
    }

    /// <summary>For layout properties: stores a changed value and requests a new layout.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Relayout();
    }

    /// <summary>For properties of its picture: stores a changed value and requests a repaint.</summary>
    protected void SetLook<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }

    void RelayoutAll()
    {
        Relayout();
        foreach (var child in Children) (child as UiNode)?.RelayoutAll();
    }

    /// <summary>What fitted a larger room fits a smaller one just as well, as long as that is large enough.</summary>
    bool IsEnough(Vector2 room) => room == measuredFor
        || wanted.X <= room.X && wanted.Y <= room.Y && room.X <= measuredFor.X && room.Y <= measuredFor.Y;

    static (float Start, float Length) Along(
        Align align, float start, float room, float wanted, float? fixedLength, float most)
    {
        var length = fixedLength ?? MathF.Min(room, align == Align.Stretch ? most : wanted);
        var left = room - length;
        return align switch
        {
            Align.Start => (start, length),
            Align.End => (start + left, length),
            _ => (start + left / 2, length),
        };
    }
}
