using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>What takes a press, and what it stands for at the time. Where there is none, the world takes it.</summary>
readonly record struct PressTarget(UiNode? Node, object? Entry)
{
    /// <summary>Whether it is still the same to the player.</summary>
    public bool IsSameAs(PressTarget now) => this == now
        || Node is not null && now.Node is not null && Equals(Entry, now.Entry) && Wording.IsSame(Node, now.Node);
}

/// <summary>What the window showed at some moment: where each control lay, and how the world's camera stood.</summary>
public sealed class ShownFrame
{
    /// <summary>Window pixels by which a control may have moved or grown, and still be where it was.</summary>
    const float Drift = 16;

    /// <summary>Shares of the camera's distance a second: in a quicker flight, nobody can take aim.</summary>
    const float QuickFlight = .15f;

    static readonly Vector2[] Nearby = [default, new(Drift, 0), new(-Drift, 0), new(0, Drift), new(0, -Drift)];

    readonly List<Place> places = [];
    readonly List<(UiNode Sign, Rect Bounds)> signs = [];

    /// <summary>Where something lay that the pointer doesn't pass.</summary>
    readonly record struct Place(
        PressTarget Target, Matrix3x2 ToWindow, Vector2 Size, Rect Clip, bool IsSeenThrough)
    {
        public bool Contains(Vector2 point) => Clip.Contains(point) && Matrix3x2.Invert(ToWindow, out var toNode)
            && new Rect(Vector2.Zero, Size).Contains(Vector2.Transform(point, toNode));
    }

    /// <summary>As the world's camera stood then.</summary>
    public WorldCamera Camera { get; } = new();

    /// <summary>When the window had just shown it.</summary>
    internal double Time { get; private set; }

    /// <summary>The game was moving the view.</summary>
    internal bool IsInFlight { get; private set; }

    /// <summary>Where a sign over the world hung; null if there was none.</summary>
    public Rect? BoundsOf(UiNode sign)
    {
        foreach (var (known, bounds) in signs)
            if (known == sign) return bounds;
        return null;
    }

    /// <summary>Where the window now shows the ground that was at a point of it.</summary>
    public Vector2 Follow(Vector2 windowPoint, WorldCamera now) =>
        Camera.GroundAt(windowPoint) is { } ground ? now.ToWindow(ground).Point : windowPoint;

    internal void Take(UiRoot root, WorldCamera camera, double now, ShownFrame before)
    {
        var step = Vector3.Distance(camera.Target, before.Camera.Target)
            + MathF.Abs(camera.Distance - before.Camera.Distance);
        IsInFlight = camera.IsSteeredByGame && step > QuickFlight * camera.Distance * (now - before.Time);
        Camera.Copy(camera);
        Time = now;
        signs.Clear();
        var overWorld = root[UiStackingCategory.World].Children;
        for (var i = 0; i < overWorld.Count; i++)
            if (overWorld[i] is UiNode { Active: true } sign) signs.Add((sign, sign.WindowBounds));
        places.Clear();
        Add(root, default, root.WindowBounds);
    }

    /// <summary>What was in front there.</summary>
    internal PressTarget At(Vector2 point)
    {
        for (var i = places.Count - 1; i >= 0; i--)
            if (places[i].Contains(point)) return places[i].Target;
        return default;
    }

    /// <param name="isSeenThrough">Whether it also counts behind what the player sees through.</param>
    internal bool Shows(PressTarget target, Vector2 around, bool isSeenThrough)
    {
        foreach (var way in Nearby)
            if (IsInSight(target, around + way, isSeenThrough)) return true;
        return false;
    }

    /// <summary>Whether a control took presses at all, and for what.</summary>
    internal PressTarget? Find(UiNode control)
    {
        foreach (var place in places)
            if (place.Target.Node == control) return place.Target;
        return null;
    }

    internal bool Has(PressTarget target) => places.Exists(place => place.Target.IsSameAs(target));

    bool IsInSight(PressTarget target, Vector2 point, bool isSeenThrough)
    {
        for (var i = places.Count - 1; i >= 0; i--)
        {
            if (!places[i].Contains(point)) continue;
            if (places[i].Target.IsSameAs(target)) return true;
            if (!isSeenThrough || !places[i].IsSeenThrough) return false;
        }
        return target == default;
    }

    /// <param name="above">Who takes a press that its children leave.</param>
    void Add(UiNode node, PressTarget above, Rect clip)
    {
        if (node.Opacity <= 0) return;
        if (node is IReusedNode reused) above = above with { Entry = reused.Entry };
        if (TakesPress(node)) above = above with { Node = node };
        if (node.Clips) clip = clip.Within(node.WindowBounds);
        if (node.BlocksPointer)
            places.Add(new(
                above with { Node = above.Node ?? node }, node.ToWindow, node.Size, clip, node is ISeenThrough));
        for (var i = 0; i < node.Children.Count; i++)
            if (node.Children[i] is UiNode { Active: true } child) Add(child, above, clip);
    }

    static bool TakesPress(UiNode node)
    {
        if (node is IClickable or IPressable) return true;
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is IClickable or IPressable) return true;
        return false;
    }
}
