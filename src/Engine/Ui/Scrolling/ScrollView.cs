using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>A viewport onto longer content. It scrolls by drag, wheel and keys, if the content doesn't fit.</summary>
public abstract class ScrollView : UiNode, IDraggable, IScrollable, IKeyReader, IUpdated
{
    readonly EdgeShadow startShadow = new(atEnd: false), endShadow = new(atEnd: true);
    float shown = float.NaN, told;
    float? wantedShare;
    bool wasMoving;
    double movedByHandAt = double.NegativeInfinity;

    protected ScrollView()
    {
        Clips = true;
        BlocksPointer = true;
        Direction = Axis.Vertical;
        Children = [Strip, startShadow, endShadow];
    }

    public Axis Direction
    {
        get;
        init => field = startShadow.Direction = endShadow.Direction = value;
    }

    /// <summary>Off for a list that lies on no plate.</summary>
    public bool HasEdgeShadows { init => startShadow.Active = endShadow.Active = value; }

    /// <summary>How far it is scrolled, in layout units.</summary>
    public float Scroll { get => Motion.Position; set => Motion.PutAt(value); }

    /// <summary>The position from 0 to 1. If set together with new content, it applies to that content.</summary>
    public float ScrollShare
    {
        get => Overflow == 0 ? 0 : Scroll / Overflow;
        set
        {
            wantedShare = value;
            Relayout();
        }
    }

    /// <summary>How much longer its content is than itself.</summary>
    public float Overflow => Motion.Range;

    /// <summary>Layout units a second.</summary>
    public float Velocity { get => Motion.Velocity; set => Motion.Velocity = value; }

    /// <summary>Turn off while the game scrolls it, so that the player can't interfere.</summary>
    public bool CanScroll { get; set; } = true;

    public event Action? Scrolled;

    internal float Window => Direction.Along(Size);

    internal ScrollMotion Motion { get; } = new();

    /// <summary>Layout units for a notch of the wheel or an arrow key.</summary>
    private protected virtual float Step => 150;

    /// <summary>Carries the content; only its position changes when it scrolls.</summary>
    private protected ScrollStrip Strip { get; } = new();

    /// <summary>
    /// Brings a part of its content to the middle, as far as it can scroll. Ends in any case; the answer is whether it
    /// arrived or something else moved the content.
    /// </summary>
    public Task<bool> ScrollToMiddleAsync(UiNode part, float seconds = 0, Ease ease = Ease.OutCubic)
    {
        var (start, end) = PlaceOf(part);
        return Motion.JumpAsync((start + end - Window) / 2, seconds, ease);
    }

    /// <summary>
    /// Scrolls all views that a control lies in, as far as they don't show it whole. What has no layout yet stays.
    /// </summary>
    public static void BringIntoSight(UiNode control)
    {
        if (control.Size == Vector2.Zero) return;
        for (var view = Above(control); view is not null; view = Above(view))
        {
            var (start, end) = view.PlaceOf(control);
            if (start < view.Scroll - 2 || end > view.Scroll + view.Window + 2) view.ScrollToMiddleAsync(control);
        }
    }

    /// <summary>Whether the player has scrolled what a part lies in, in the last seconds.</summary>
    internal static bool IsScrolledByHand(UiNode? part, double seconds)
    {
        for (var view = part?.FindAbove<ScrollView>(); view is not null; view = Above(view))
            if (view.Stage.Loop.Now - view.movedByHandAt <= seconds) return true;
        return false;
    }

    /// <summary>Stops a glide.</summary>
    public void OnTouch()
    {
        if (CanScroll) Motion.Stop();
    }

    public bool OnDragBegin(PointerEvent pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.Start);
        return CanScroll && Overflow > 0 && Direction.Along(way) >= Direction.Across(way);
    }

    public void OnDrag(PointerEvent pointer)
    {
        var moved = FromWindow(pointer.Position) - FromWindow(pointer.Position - pointer.Moved);
        Motion.Drag(-Direction.Along(moved), Stage.Loop.Delta);
    }

    public void OnDragEnd(PointerEvent pointer) => Motion.LetGo();

    public bool OnScroll(Vector2 notches)
    {
        var along = Direction == Axis.Vertical || notches.X == 0 && !IsInColumn ? notches.Y : -notches.X;
        if (!CanScroll || Overflow == 0 || along == 0) return false;
        Motion.Push(-along * Step);
        return true;
    }

    public bool OnKeys(InputState input)
    {
        if (!CanScroll || Overflow == 0) return false;
        var way = 0f;
        foreach (var key in input.Strokes) way += WayOf(key);
        if (way != 0) Motion.Push(way);
        return way != 0;
    }

    public void Update(float delta)
    {
        if (Motion.IsMovedByHand) movedByHandAt = Stage.Loop.Now;
        Motion.Advance(delta);
        if (Motion.Position != shown) ShowScrolled();
        if (Motion.Position != told)
        {
            told = Motion.Position;
            Scrolled?.Invoke();
        }
        if (wasMoving && !Motion.IsMoving) OnRested();
        wasMoving = Motion.IsMoving;
    }

    protected override void OnDisabled()
    {
        Motion.Stop();
        Motion.LetGo();
    }

    private protected virtual void OnRested() { }

    /// <summary>Moves the content to the scroll position.</summary>
    private protected virtual void ShowScrolled()
    {
        shown = Motion.Position;
        Strip.Position = new(Direction.Vector(-shown, 0), 0);
        startShadow.Show(shown);
        endShadow.Show(Overflow - shown);
    }

    /// <summary>Call when the layout has found how long the content is, then show where it is scrolled.</summary>
    private protected void SetLength(float length)
    {
        Motion.SetRange(MathF.Max(0, MathF.Round(length - Window, 1)));
        if (wantedShare is { } share) Scroll = share * Overflow;
        wantedShare = null;
        Strip.Arrange(new(Vector2.Zero, Direction.Vector(length, Direction.Across(Size))));
        startShadow.Arrange(new(Vector2.Zero, Size));
        endShadow.Arrange(new(Vector2.Zero, Size));
    }

    /// <summary>Where a part lies in the content, wherever that is scrolled.</summary>
    (float Start, float End) PlaceOf(UiNode part)
    {
        var bounds = part.WindowBounds;
        return (Direction.Along(Strip.FromWindow(bounds.Position)),
            Direction.Along(Strip.FromWindow(bounds.Position + bounds.Size)));
    }

    static ScrollView? Above(UiNode node) => node.Parent?.FindAbove<ScrollView>();

    /// <summary>Then the wheel belongs to the column.</summary>
    bool IsInColumn => Above(this) is { Direction: Axis.Vertical, Overflow: > 0 };

    float WayOf(Key key) => key switch
    {
        Key.Up when Direction == Axis.Vertical => -Step,
        Key.Left when Direction == Axis.Horizontal => -Step,
        Key.Down when Direction == Axis.Vertical => Step,
        Key.Right when Direction == Axis.Horizontal => Step,
        Key.PageUp => -.9f * Window,
        Key.PageDown => .9f * Window,
        Key.Home => -Overflow,
        Key.End => Overflow,
        _ => 0,
    };
}
