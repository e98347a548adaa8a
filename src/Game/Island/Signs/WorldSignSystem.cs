using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>
/// Keeps signs over their entities. Nothing happens while the camera, the entities and the signs stay as they are.
/// None is in the way while the player looks for a place to build.
/// </summary>
[RunsIn(SystemGroup.Views, Place.Last)]
sealed class WorldSignSystem : GameSystem
{
    /// <summary>Layout units from the upper edge to just below the counters.</summary>
    public const float TopBar = 105;

    /// <summary>What stands nearer to the upper edge than this is out of sight behind the counters.</summary>
    const float OutOfSight = 93;

    /// <summary>Layout units from either side to just beyond the rail's buttons and their badges.</summary>
    const float Rail = 150;

    const float SmallestScale = .5f, SmallestScaleToRead = .85f;

    /// <summary>A bubble of this size leaves most of what stands behind it in sight.</summary>
    const float BubbleScale = .72f;

    /// <summary>Where the signs want to be, before they make way for each other.</summary>
    readonly List<(UiNode Sign, Rect Place)> toRead = [], bubbles = [];

    HudButtonAreas? buttons;
    Matrix4x4 view;
    float unit;
    bool isPlacing;

    Query Signs => World.With<WorldSign>().With<WorldPosition>();

    protected override void OnCreated() => Require<WorldSign>();

    protected override void Update(float delta)
    {
        foreach (var gone in World.With<WorldSign>().Without<Alive>()) gone.HangSign(null);
        var camera = Get<WorldCamera>();
        var ui = Get<UiRoot>();
        foreach (var entity in Signs.Changed<WorldSign>()) Hang(entity, camera, ui[UiStackingCategory.World]);
        var hasViewChanged = view != camera.ViewProjection || unit != ui.Unit;
        view = camera.ViewProjection;
        unit = ui.Unit;
        buttons ??= new(Get<IHud>().Panels, TopBar);
        var wasPlacing = isPlacing;
        isPlacing = Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.PlacementMode | TidewoodFlag.EditMode);
        var hasMoved = buttons.Refresh(ui.Unit) || hasViewChanged || isPlacing != wasPlacing;
        foreach (var _ in Signs.Changed<WorldPosition, WorldSign>()) hasMoved = true;
        foreach (var _ in Signs.With<DisabledByType>().Changed<DisabledByType>()) hasMoved = true;
        foreach (var entity in Signs) hasMoved |= HasNewSize(entity.Get<WorldSign>().Node, ui.Size);
        if (!hasMoved) return;

        toRead.Clear();
        bubbles.Clear();
        foreach (var entity in Signs)
            if (Lay(entity, camera, ui) is { } place && entity.Get<WorldSign>() is var sign)
            {
                if (sign.IsInFront) toRead.Add((sign.Node, place));
                else if (sign.Height > 0) bubbles.Add((sign.Node, place));
            }
        SignSpacing.Stack(toRead);
        SignSpacing.Spread(bubbles);
        SignSpacing.Uncover(bubbles, toRead, buttons, TopBar);
    }

    /// <summary>A name or a number on it has changed.</summary>
    static bool HasNewSize(UiNode sign, Vector2 room) => sign.Active && sign.Measure(room) != sign.Size;

    /// <summary>
    /// Behind those that are nearer, and behind the badges at the window's edge, unless it is there to be read. The
    /// camera never turns, so the order stays right.
    /// </summary>
    void Hang(Entity entity, WorldCamera camera, UiNode layer)
    {
        var sign = entity.Get<WorldSign>().Node;
        if (sign.Parent is not null) return;
        sign.AlignX = Align.Start;
        sign.AlignY = Align.Start;
        sign.Pivot = entity.Get<WorldSign>().Pivot;
        if (entity.Get<WorldSign>().IsInFront)
        {
            layer.Add(sign);
            return;
        }
        var depth = Depth(entity);
        var behind = 0;
        foreach (var other in Signs)
            if (other.Get<WorldSign>().Node.Parent == layer && Depth(other) > depth) behind++;
        layer.Insert(behind, sign);

        float Depth(Entity at) => at.Get<WorldSign>().IsInFront ? float.MinValue
            : Vector3.Dot(at.Get<WorldPosition>().Value, camera.Forward);
    }

    /// <summary>Hidden with its entity, or out of the window, it is switched off and costs nothing.</summary>
    /// <returns>What it covers, in layout units; null if it is switched off.</returns>
    Rect? Lay(Entity entity, WorldCamera camera, UiRoot ui)
    {
        var (sign, height) = entity.Get<WorldSign>();
        var scale = ScaleOf(entity);
        if (scale == 0 || isPlacing)
        {
            sign.Active = false;
            return null;
        }
        if (entity.TryGet<WorldScale>(out var grown)) height *= grown.Value.Y;
        var foot = entity.Get<WorldPosition>().Value;
        var (point, isBehind) = camera.ToWindow(foot + new Vector3(0, height, 0));
        var anchor = point / ui.Unit;
        var size = sign.Measure(ui.Size);
        // Near the counters it shrinks first, so that it covers little of its entity when it has to slide down.
        var above = size.Y * sign.Pivot.Y;
        if (above * scale > anchor.Y - TopBar && above > 0)
            scale = MathF.Min(scale, MathF.Max((anchor.Y - TopBar) / above, SmallestScaleOf(entity)));
        anchor.Y = MathF.Max(anchor.Y, TopBar + above * scale);
        if (height < 0) anchor.X = ClearOfRails(anchor.X, size.X * scale / 2, ui.Size.X);
        var mustBeClear = height > 0 || entity.Get<WorldSign>().IsInFront;
        var wayOut = mustBeClear ? buttons!.WayOut(Covered(), ui.Size) : Vector2.Zero;
        if (height < 0) wayOut ??= Vector2.Zero; // The island that it names may still be in sight.
        anchor += wayOut ?? Vector2.Zero;
        sign.Scale = new(scale, scale, 1);
        sign.Position = new(anchor - size * sign.Pivot, 0);

        var place = Covered();
        var isHidden = entity.TryGet<DisabledByType>(out var reasons) && reasons.Value != DisabledType.None;
        var isInSight = !isBehind && wayOut is not null && camera.ToWindow(foot).Point.Y / ui.Unit > OutOfSight
            && !HasLeftItsBuilding();

        // An empty sign stays on, or it would never hear that it has something to show again.
        sign.Active = !isHidden && isInSight && (place.IsEmpty || place.Overlaps(new(Vector2.Zero, ui.Size)));
        return sign.Active && !place.IsEmpty ? place : null;

        Rect Covered() => new(anchor - size * sign.Pivot * scale, size * scale);

        // Kept clear of the counters, its tip would point at what stands in front.
        bool HasLeftItsBuilding() => height > 0 && entity.Has<GridTransform>() && entity.Footprint is var tiles
            && anchor.Y > camera.ToWindow(foot + new Vector3(tiles.Width, 0, tiles.Height) / 2).Point.Y / ui.Unit;
    }

    /// <summary>A label that hangs below an island slides aside, but only as far as it still hangs below it.</summary>
    static float ClearOfRails(float x, float halfWidth, float windowWidth)
    {
        var clear = MathF.Min(MathF.Max(x, Rail + halfWidth), windowWidth - Rail - halfWidth);
        return Math.Clamp(clear, x - halfWidth, x + halfWidth);
    }

    static float SmallestScaleOf(Entity entity) =>
        entity.Get<WorldSign>().IsInFront ? SmallestScaleToRead : SmallestScale;

    /// <summary>
    /// Signs get smaller with distance, so that they don't hide what they stand for. Over things that change for the
    /// map they give way altogether.
    /// </summary>
    float ScaleOf(Entity entity)
    {
        var camera = Get<IGameCamera>();
        var reference = camera.ViewPoint.Get<CameraZoomSettings>().WorldCanvasZoomScaleReferenceValue;
        var share = entity.Get<WorldSign>() is { IsInFront: false, Height: > 0 } ? BubbleScale : 1;
        var scale = Math.Clamp(share * reference / camera.Zoom, SmallestScaleOf(entity), share);
        camera.ViewPoint.TryGet<SeamlessZoomProgress>(out var progress);
        return entity.Has<SeamlessZoomInput>() ? scale * (1 - progress.ScaleDown) : scale;
    }
}
