using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Ui;

/// <summary>Sent one frame after the window or the player's factor has changed what a layout unit is.</summary>
public sealed record UiScaleChangedEvent : IGameEvent;

/// <summary>
/// The whole interface: its layers from back to front, laid out for 1920 × 1080 and scaled to the window.
/// </summary>
public sealed class UiRoot : UiNode
{
    /// <summary>The window that everything is written for, in layout units.</summary>
    public static readonly Vector2 Reference = new(1920, 1080);

    /// <summary>The least room that everything fits into, in layout units: the reference at 150 %.</summary>
    public static readonly Vector2 Smallest = new(1280, 720);

    /// <summary>
    /// Small windows get less room rather than a smaller unit than this, times the desktop's scale: texts would be too
    /// small.
    /// </summary>
    const float ReadableUnit = .56f;

    readonly Dictionary<UiStackingCategory, UiNode> layers = [];
    Vector2 window = Reference, laidOutWindow;
    float playersFactor = 1;

    public UiRoot()
    {
        Name = "ui";
        foreach (var category in Enum.GetValues<UiStackingCategory>())
            layers[category] = Add(new UiNode { Name = category.ToString() });
    }

    /// <summary>A press beside a dialog closes it only if the pointer has moved less than this, in pixels.</summary>
    public float CloseDialogRadiusTolerance { get; set; } = 20;

    /// <summary>Seconds that the knob of a switch takes from end to end.</summary>
    public float ToggleSliderAnimationDuration { get; set; } = .2f;

    /// <summary>Window pixels per layout unit.</summary>
    public float Unit { get; private set; } = 1;

    /// <summary>Window pixels at each edge that the screen hides. A desktop window has none.</summary>
    public Layout.Edges SafeAreaInsets { get; set; }

    /// <summary>How much larger than usual the player's desktop shows texts.</summary>
    public float DesktopScale { get; set; } = 1;

    /// <summary>How much larger than usual the player wants the interface.</summary>
    public float PlayersFactor
    {
        get => playersFactor;
        set
        {
            playersFactor = Math.Clamp(value, .5f, 2);
            Resize(window);
        }
    }

    /// <summary>A larger factor would leave too little room in this window, and so enlarges nothing.</summary>
    public float LargestUsefulFactor => UnitToFit(Smallest) / UsualUnit;

    float UsualUnit =>
        MathF.Min(MathF.Max(UnitToFit(Reference), ReadableUnit * DesktopScale), UnitToFit(Smallest));

    public UiNode this[UiStackingCategory category] => layers[category];

    public void Resize(Vector2 newWindow)
    {
        window = Vector2.Max(newWindow, Vector2.One);
        var unit = MathF.Min(UsualUnit * playersFactor, UnitToFit(Smallest));
        if (unit == Unit && window == laidOutWindow) return;
        (Unit, laidOutWindow) = (unit, window);
        LayOut();
        if (IsEnabled) Guard.InBackground(AnnounceAsync);
    }

    /// <summary>Gives everything its final place now; usually the frame does.</summary>
    public void LayOut()
    {
        Arrange(new(Vector2.Zero, window / Unit));
        Locate(Matrix3x2.CreateScale(Unit));
    }

    /// <summary>Draws everything where the last layout has put it.</summary>
    public void Draw(UiCanvas canvas) => Draw(canvas, Tint.None, Unit);

    /// <summary>The front-most object at a point of the window that doesn't let the pointer through.</summary>
    public UiNode? Pick(Vector2 point) => Pick(this, point, Children.Count);

    /// <summary>The same for what lies behind an object, whatever is in front of that.</summary>
    public static UiNode? PickBehind(UiNode front, Vector2 point)
    {
        UiNode? hit = null;
        for (var at = front; hit is null && at.Parent is UiNode around; at = around)
            hit = Pick(around, point, at.SiblingIndex);
        return hit;
    }

    float UnitToFit(Vector2 room) => MathF.Min(window.X / room.X, window.Y / room.Y);

    /// <param name="children">How many of them are asked, from the back.</param>
    static UiNode? Pick(UiNode node, Vector2 point, int children)
    {
        if (node.Opacity <= 0 || !Matrix3x2.Invert(node.ToWindow, out var toNode)) return null;
        var isInside = new Rect(Vector2.Zero, node.Size).Contains(Vector2.Transform(point, toNode));
        if (node.Clips && !isInside) return null;
        for (var i = children - 1; i >= 0; i--)
            if (node.Children[i] is UiNode { Active: true } child
                && Pick(child, point, child.Children.Count) is { } hit) return hit;
        return isInside && node.BlocksPointer ? node : null;
    }

    async Task AnnounceAsync()
    {
        await Stage.Loop.NextFrame();
        Stage.Events.SendEvent(new UiScaleChangedEvent());
    }
}
