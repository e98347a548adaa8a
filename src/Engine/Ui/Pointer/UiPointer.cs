using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>
/// Turns what mouse and keyboard do into calls on the objects of the interface. A press counts for what the player saw
/// a moment before: what has just come up, or has just moved there, doesn't take it. Of several quick clicks at one
/// place, none presses what has come up since the first, unless that is harmless, nor closes what they have opened.
/// </summary>
public sealed class UiPointer(UiRoot root) : IUiInput
{
    /// <summary>Seconds that a toast is noticed later than an answer: the player is busy with other things.</summary>
    const double Surprise = .5;

    readonly HandlerChain chain = new();
    readonly PressedObject press = new();
    readonly RecentFrames recent = new(root);
    readonly ClickRun run = new();
    TaskCompletionSource nextPress = new();
    List<IHoverable> hovered = [], hoveredBefore = [];
    UiNode? lastPressed;
    Vector2 last;
    double seenAt, updatedAt;
    bool tookKeys, isPressOfWorld, isPressIgnored;

    /// <summary>The front-most object under the pointer.</summary>
    public UiNode? Over { get; private set; }

    /// <summary>The text field that takes all keys but Escape. A press elsewhere clears the focus.</summary>
    public IKeyReader? Focused { get; private set; }

    /// <summary>The pointer is elsewhere than in the frame before.</summary>
    public bool HasMoved { get; private set; }

    /// <summary>
    /// Ends right before the next press is looked at. Whatever waits for a click's animation acts by then, or two quick
    /// presses would open two dialogs.
    /// </summary>
    public Task NextPress => nextPress.Task;

    public bool HasPointer => !isPressOfWorld && (Over is not null || press.Object is not null || isPressIgnored);

    public bool HasKeys => Focused is not null || tookKeys;

    /// <summary>How the world looked to the player who pressed last.</summary>
    public ShownFrame SeenWorld => recent.Kept;

    /// <summary>Set by the game when a clickable world object is under the pointer.</summary>
    public bool IsWorldPressable { get; set; }

    /// <summary>A click would do something, in the interface or in the world.</summary>
    public bool IsOverPressable => Over is null
        ? IsWorldPressable
        : chain.First<IPressable>() is not (null or Pressable { IsAvailable: false });

    public void Update(InputState input)
    {
        if (input.HasNewPress) AnnouncePress();
        recent.Take(root.Stage.Loop.Now, isNeeded: input.HasNewPress);
        seenAt = input.SeenAt;
        Over = input.Pointer is { } position ? root.Pick(position) : null;
        var pointer = new PointerEvent(input.PointerPosition, input.PointerPosition - last, input.PointerPosition);
        HasMoved = input.PointerPosition != last;
        last = input.PointerPosition;
        chain.Find(Over);
        Hover();
        if (!input.HasFocus) press.Cancel(pointer);
        if (!input.IsDown(Key.MouseLeft)) isPressOfWorld = isPressIgnored = false;
        if (input.WasPressed(Key.MouseLeft)) Press(pointer, input.PressedAt);
        var isReleased = input.WasReleased(Key.MouseLeft);
        press.Move(pointer, root.Stage.Loop.Now, isReleased);
        if (isReleased) press.End(Over, pointer);
        if (input.Wheel != Vector2.Zero) Scroll(input.Wheel);
        ReadKeys(input);
        updatedAt = root.Stage.Loop.Now;
    }

    /// <summary>Whether a control was there, and for the same thing, when the player decided to press a key.</summary>
    public bool HasSeen(UiNode control) =>
        recent.Newest.Find(control) is { } now && recent.At(seenAt).Has(now);

    /// <summary>
    /// Whether a press at that time will count for what is there now, since the player can have seen it.
    /// </summary>
    internal bool TakesPressAt(Vector2 point, double time)
    {
        recent.Take(root.Stage.Loop.Now, isNeeded: true);
        var over = root.Pick(point);
        return IsFamiliar(point, time - InputState.Reaction - SurpriseOf(over))
            && !IsHasty(over, run.StartWith(point, time, time));
    }

    /// <summary>
    /// For an object that makes way: who takes the pointer behind it. The nearest one comes first.
    /// </summary>
    public List<T> Behind<T>(UiNode front) where T : class
    {
        var behind = new HandlerChain();
        behind.Find(UiRoot.PickBehind(front, last));
        return behind.All<T>();
    }

    public void Focus(IKeyReader? reader)
    {
        if (reader == Focused) return;
        var before = Focused;
        Focused = reader;
        if (before is not null) Guard.Run(before, lost => lost.OnFocusLost());
    }

    void AnnouncePress()
    {
        var announced = nextPress;
        nextPress = new();
        announced.SetResult();
    }

    void Press(PointerEvent pointer, double pressedAt)
    {
        recent.KeepWorldAt(seenAt);
        run.Add(pointer.Position, pressedAt, root.Stage.Loop.Now);
        isPressIgnored = IsHasty(Over, run.Start);
        if (isPressIgnored) return;
        var since = seenAt - SurpriseOf(Over);
        var isFamiliar = IsFamiliar(pointer.Position, since);
        // What was there before takes it, if nothing covers that by now.
        var meant = isFamiliar ? default : recent.At(since).At(pointer.Position);
        lastPressed = isFamiliar ? Over : meant.Node;
        if (!isFamiliar)
        {
            isPressOfWorld = meant.Node is null;
            isPressIgnored = meant.Node is not null && recent.Newest.At(meant.Node.WindowBounds.Center) != meant;
            if (isPressOfWorld || isPressIgnored) return;
            chain.Find(meant.Node);
        }
        if (Focused is not null && chain.First<IKeyReader>() != Focused) Focus(null);
        press.Begin(lastPressed, chain, pointer, root.Stage.Loop.Now);
    }

    /// <summary>The player clicks too quickly to mean what is there now.</summary>
    /// <param name="runStart">When the first of the clicks was made at that place.</param>
    bool IsHasty(UiNode? over, double runStart)
    {
        var openedAt = root.Stage.Tools.Find<IUiStackingService>()?.Front?.OpenedAt;
        // A view that has just opened can't be seen yet, nor hit, but is about to cover what would be hit in its place.
        var isAboutToBeCovered = openedAt >= updatedAt;
        // Clicks beside a dialog close it, but not those that have opened it. Those that lead through rewards may.
        var isOpener = lastPressed is null || lastPressed.FindAbove<Pressable>() is not null;
        var closesWhatItOpened = over is ISeenThrough && openedAt >= runStart && isOpener;
        var hitsNewButton = over?.FindAbove<Pressable>() is { IsHarmless: false } button && button.NewSince >= runStart;
        return isAboutToBeCovered || closesWhatItOpened || hitsNewButton;
    }

    /// <summary>
    /// What is there now was there before, or the player's own hand has scrolled it there. Who has pressed the dark
    /// background to close a dialog may press it once more, and doesn't mean what lies behind.
    /// </summary>
    bool IsFamiliar(Vector2 point, double since) =>
        recent.At(since).Shows(recent.Newest.At(point), point, isSeenThrough: lastPressed is not ISeenThrough)
        || ScrollView.IsScrolledByHand(root.Pick(point), seconds: root.Stage.Loop.Now - since);

    static double SurpriseOf(UiNode? pressed) =>
        pressed?.FindAbove<View>()?.Layer == UiStackingCategory.InGameNotification ? Surprise : 0;

    void Hover()
    {
        (hovered, hoveredBefore) = (hoveredBefore, hovered);
        hovered.Clear();
        chain.AddTo(hovered);
        foreach (var left in hoveredBefore)
            if (!hovered.Contains(left)) Guard.Run(left, handler => handler.OnPointerExit());
        foreach (var entered in hovered)
            if (!hoveredBefore.Contains(entered)) Guard.Run(entered, handler => handler.OnPointerEnter());
    }

    void Scroll(Vector2 notches)
    {
        foreach (var scrollable in chain.All<IScrollable>())
            if (Guard.Ask(scrollable, notches, (handler, turned) => handler.OnScroll(turned))) return;
    }

    void ReadKeys(InputState input)
    {
        tookKeys = false;
        if (Focused is UiNode { IsInSight: false }) Focus(null);
        // Keys with Alt are shortcuts, unless they type a character.
        if (input.Typed == "" && (input.Strokes.Count == 0 || input.Alt)) return;
        if (Focused is null && input.WasPressed(Key.Tab)
            && root.Stage.Tools.Find<IUiStackingService>()?.Front is { } view)
        {
            tookKeys = TabOrder.FocusNext(view, from: null, backwards: input.Shift);
            return;
        }
        foreach (var reader in Focused is null ? chain.All<IKeyReader>() : [Focused])
            if (tookKeys = Guard.Ask(reader, input, (handler, keys) => handler.OnKeys(keys))) return;
    }
}
