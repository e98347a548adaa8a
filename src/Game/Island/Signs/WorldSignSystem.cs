using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>Keeps signs over their entities. Nothing happens while neither they nor the camera move.</summary>
[RunsIn(SystemGroup.Views, Place.Last)]
sealed class WorldSignSystem : GameSystem
{
    /// <summary>Layout units that the counters take at the upper edge.</summary>
    const float TopBar = 135;

    /// <summary>Of that, the gap below the counters, which a sign may use before it gives way.</summary>
    const float TopBarGap = 36;

    const float SmallestScale = .6f;

    Matrix4x4 view;
    float unit;

    Query Signs => World.With<WorldSign>().With<WorldPosition>();

    protected override void OnCreated() => Require<WorldSign>();

    protected override void Update(float delta)
    {
        foreach (var gone in World.With<WorldSign>().Without<Alive>()) gone.HangSign(null);
        foreach (var disabled in World.With<WorldSign>().With<Disabled>())
            disabled.Get<WorldSign>().Node.Active = false;
        var camera = Get<WorldCamera>();
        var ui = Get<UiRoot>();
        foreach (var entity in Signs.Changed<WorldSign>()) Hang(entity, camera, ui[UiStackingCategory.World]);
        var hasViewChanged = view != camera.ViewProjection || unit != ui.Unit;
        view = camera.ViewProjection;
        unit = ui.Unit;
        foreach (var entity in hasViewChanged ? Signs.GetEnumerator() : Signs.Changed<WorldPosition, WorldSign>())
            Lay(entity, camera, ui);
        foreach (var entity in Signs.With<DisabledByType>().Changed<DisabledByType>()) Lay(entity, camera, ui);
    }

    /// <summary>Behind those that are nearer. The camera never turns, so the order stays right.</summary>
    void Hang(Entity entity, WorldCamera camera, UiNode layer)
    {
        var sign = entity.Get<WorldSign>().Node;
        if (sign.Parent is not null) return;
        sign.AlignX = Align.Start;
        sign.AlignY = Align.Start;
        sign.Pivot = entity.Get<WorldSign>().Pivot;
        var depth = Depth(entity);
        var behind = 0;
        foreach (var other in Signs)
            if (other.Get<WorldSign>().Node.Parent == layer && Depth(other) > depth) behind++;
        layer.Insert(behind, sign);

        float Depth(Entity at) => at.Get<WorldSign>().IsInFront ? float.MinValue
            : Vector3.Dot(at.Get<WorldPosition>().Value, camera.Forward);
    }

    /// <summary>Hidden with its entity, or out of the window, it is switched off and costs nothing.</summary>
    void Lay(Entity entity, WorldCamera camera, UiRoot ui)
    {
        var (sign, height) = entity.Get<WorldSign>();
        var scale = ScaleOf(entity);
        if (scale == 0)
        {
            sign.Active = false;
            return;
        }
        if (entity.TryGet<WorldScale>(out var grown)) height *= grown.Value.Y;
        sign.Scale = new(scale, scale, 1);
        var (point, isBehind) = camera.ToWindow(entity.Get<WorldPosition>().Value + new Vector3(0, height, 0));
        var size = sign.Measure(ui.Size);
        var corner = point / ui.Unit - size * sign.Pivot;
        // It slides down its entity rather than under the counters, and gives way where even that is too high.
        var foot = camera.ToWindow(entity.Get<WorldPosition>().Value).Point.Y / ui.Unit;
        corner.Y = MathF.Max(corner.Y, MathF.Min(TopBar, foot - size.Y));
        sign.Position = new(corner, 0);
        var isHidden = entity.TryGet<DisabledByType>(out var reasons) && reasons.Value != DisabledType.None;
        var isUnderCounters = corner.Y + size.Y * sign.Pivot.Y * (1 - scale) < TopBar - TopBarGap;
        sign.Active = !isHidden && !isBehind && !isUnderCounters
            && new Rect(corner, size).Overlaps(new(Vector2.Zero, ui.Size));
    }

    /// <summary>
    /// Signs get smaller with distance, so that they don't hide what they stand for. Over things that change for the
    /// map they give way altogether.
    /// </summary>
    float ScaleOf(Entity entity)
    {
        var camera = Get<IGameCamera>();
        var reference = camera.ViewPoint.Get<CameraZoomSettings>().WorldCanvasZoomScaleReferenceValue;
        var scale = Math.Clamp(reference / camera.Zoom, SmallestScale, 1);
        camera.ViewPoint.TryGet<SeamlessZoomProgress>(out var progress);
        return entity.Has<SeamlessZoomInput>() ? scale * (1 - progress.ScaleDown) : scale;
    }
}
