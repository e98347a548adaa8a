using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.World.OffScreen;

/// <summary>Why an indicator doesn't show. Each has its own owner.</summary>
[Flags]
public enum DisableReason
{
    None = 0,
    NoTarget = 1,
    DisabledByType = 2,
    QuestState = 4,
    IslandMode = 8,
    AtBerth = 16,
    OtherIsland = 32,
}

/// <summary>A badge with an arrow towards something outside the window. Pressing it takes the camera there.</summary>
public sealed class OffScreenIndicator : UiNode
{
    public const string Template = "ui/off-screen-indicator";

    internal const float Diameter = 77.5f;

    /// <summary>The share of the remaining way that it covers in a sixtieth of a second.</summary>
    const float LerpSpeed = .5f;

    const float Epsilon = .01f;

    readonly UiNode holder = new(), whileOffScreen = new();
    readonly UiNode badge = new() { Width = Diameter, Height = Diameter, Align = Align.Center };
    readonly Arrow arrow = new() { Width = 39, Height = 27, Align = Align.Center };
    readonly IconView icon = new(size: 46);
    readonly ViewportBasedStartAndDestroyAuthoring viewport;
    DisableReason disabledBy;
    SceneObject? target;
    Entity targetEntity;
    ZoomMode zoomMode = ZoomMode.ZoomInOnly;
    float? zoomTarget;
    float arrowAngle;
    bool isNextUpdateInstant;

    public OffScreenIndicator()
    {
        var face = new Panel { Style = new(Palette.Cream, Diameter / 2), Margin = 9, BlocksPointer = false };
        var plate = new Panel
        {
            Style = new(Palette.Orange, Diameter / 2), BlocksPointer = false, Children = [face, icon],
        };
        Button = badge.Add(new PressArea { Name = "off-screen", Action = GoToTarget, Children = [plate] });
        whileOffScreen.Add(arrow);
        whileOffScreen.Add(badge);
        holder.Add(whileOffScreen);
        Add(holder);
        viewport = Add(new ViewportBasedStartAndDestroyAuthoring(whileOffScreen)
        {
            // As high as a house with its sign: a visible sign makes the badge unnecessary.
            BoxExpansions = new(1, 4, 1), BoxCenterOffset = new(0, 2, 0),
            Visible = ActionOnEvent.Disable, PartiallyVisible = ActionOnEvent.Disable, Invisible = ActionOnEvent.Enable,
        });
        ClearTarget();
    }

    public PressArea Button { get; }

    /// <summary>What a press does in place of moving the camera.</summary>
    public Action? Pressed { get; set; }

    /// <summary>The greatest distance of the arrow from the middle of the badge.</summary>
    public float MaxArrowOffset { get; init; } = 100;

    public bool IsDisabled => disabledBy != DisableReason.None;

    /// <summary>Whether it shows the way right now.</summary>
    public bool IsShowing => badge.IsEnabled && Entry.HasRoom;

    /// <summary>Whether the interface hides the target's entity. Then it shows although that is in view.</summary>
    public bool IsTargetCovered
    {
        get;
        set
        {
            if (field == value || targetEntity == default) return;
            field = value;
            viewport.SetLookupEntity(value ? default : targetEntity);
            if (value) whileOffScreen.Active = true;
        }
    }

    internal EdgeLocatorEntry Entry { get; } = new();

    /// <summary>The island's kind of badge, whose arrow stays attached to it.</summary>
    public static OffScreenIndicator Create() => new() { MaxArrowOffset = 48 };

    public void SetIcon(string name) => icon.Icon = name;

    public void ReleaseIcon() => SetIcon("");

    /// <summary>With an entity, it shows only while that is outside the window, and a press follows it.</summary>
    public void SetTarget(SceneObject newTarget, Entity entity = default)
    {
        target = newTarget;
        targetEntity = entity;
        whileOffScreen.Active = entity == default;
        viewport.SetLookupEntity(entity);
        isNextUpdateInstant = true;
        EnableHolder(true, DisableReason.NoTarget);
    }

    public void ClearTarget()
    {
        IsTargetCovered = false;
        target = null;
        targetEntity = default;
        viewport.ClearLookupEntity();
        EnableHolder(false, DisableReason.NoTarget);
    }

    public void EnableHolder(bool isEnabled, DisableReason reason)
    {
        disabledBy = isEnabled ? disabledBy & ~reason : disabledBy | reason;
        holder.Active = !IsDisabled;
    }

    public void SetZoomMode(ZoomMode mode) => zoomMode = mode;

    public void SetZoomTarget(float zoom) => zoomTarget = zoom;

    public void UnsetZoomTarget() => zoomTarget = null;

    /// <summary>Nothing of one use is left for the next.</summary>
    internal void Reset()
    {
        disabledBy = DisableReason.None;
        SetZoomMode(ZoomMode.ZoomInOnly);
        UnsetZoomTarget();
        Pressed = null;
        ReleaseIcon();
        ClearTarget();
    }

    /// <summary>Finds the direction of its target. False while it isn't shown.</summary>
    internal bool UpdateIndicatorPosition(WorldCamera camera, UiNode layer)
    {
        if (!badge.IsEnabled || target is null)
        {
            isNextUpdateInstant = true;
            return false;
        }
        Entry.Direction = Flipped(layer.FromWindow(camera.ToWindow(target.WorldPosition).Point) - layer.Size / 2);
        return true;
    }

    /// <summary>Eases towards the place that the layout has given its entry.</summary>
    internal void LerpIndicator(EdgeMapBasic edge, float delta)
    {
        whileOffScreen.Opacity = Entry.HasRoom ? 1 : 0;
        var place = Entry.Position;
        var toEdge = (edge.GetEdgePoint(place, Entry.Direction) ?? Entry.Direction) - place;
        if (toEdge.Length() > MaxArrowOffset) toEdge = Vector2.Normalize(toEdge) * MaxArrowOffset;

        var share = isNextUpdateInstant ? 1 : 1 - MathF.Pow(1 - LerpSpeed, delta * 60);
        Approach(badge, place, share);
        Approach(arrow, place + toEdge, share);
        var turn = MathF.IEEERemainder(EdgeSegment.AngleOf(Entry.Direction - place) - arrowAngle, 360);
        if (MathF.Abs(turn) >= Epsilon) arrowAngle += turn * share;
        // The arrow's picture points down, and the interface turns clockwise.
        arrow.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(-90 - arrowAngle));

        if (isNextUpdateInstant) Tween.Scale(badge, 1, .2f, Ease.OutBack, from: .4f);
        isNextUpdateInstant = false;
    }

    static void Approach(UiNode node, Vector2 place, float share)
    {
        var wanted = new Vector3(Flipped(place), 0);
        var isThere = Vector3.Distance(node.Position, wanted) < Epsilon;
        node.Position = isThere ? wanted : Vector3.Lerp(node.Position, wanted, share);
    }

    /// <summary>The interface counts y downwards, the edge maps upwards.</summary>
    static Vector2 Flipped(Vector2 point) => new(point.X, -point.Y);

    void GoToTarget()
    {
        if (target is null) return;
        if (Pressed is not null)
        {
            Pressed();
            return;
        }
        var camera = Get<IGameCamera>();
        if (targetEntity != default)
            camera.Follow(targetEntity, zoomMode, zoomTarget ?? camera.PreferredZoomLevel, stopWhenReached: true);
        else camera.Focus(target.WorldPosition, zoomTarget is null ? ZoomMode.ZoomUnchanged : zoomMode, zoomTarget);
    }

    sealed class Arrow : UiNode
    {
        protected override Picture Look(int width, int height) => new Tip(width, height, Palette.Orange.Bottom);
    }
}
