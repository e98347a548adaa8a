using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>Keeps signs over their entities. Nothing happens while neither they nor the camera move.</summary>
[RunsIn(SystemGroup.Views, Place.Last)]
sealed class WorldSignSystem : GameSystem
{
    Matrix4x4 view;
    float unit;

    Query Signs => World.With<WorldSign>().With<WorldPosition>();

    protected override void OnCreated() => Require<WorldSign>();

    protected override void Update(float delta)
    {
        foreach (var gone in World.With<WorldSign>().Without<Alive>()) gone.HangSign(null);
        var (camera, ui) = (Get<WorldCamera>(), Get<UiRoot>());
        foreach (var entity in Signs.Changed<WorldSign>()) Hang(entity, camera, ui[UiStackingCategory.World]);
        var hasViewChanged = view != camera.ViewProjection || unit != ui.Unit;
        (view, unit) = (camera.ViewProjection, ui.Unit);
        foreach (var entity in hasViewChanged ? Signs.GetEnumerator() : Signs.Changed<WorldPosition, WorldSign>())
            Lay(entity, camera, ui);
    }

    /// <summary>Behind those that are nearer. The camera never turns, so the order stays right.</summary>
    void Hang(Entity entity, WorldCamera camera, UiNode layer)
    {
        var sign = entity.Get<WorldSign>().Node;
        if (sign.Parent is not null) return;
        (sign.AlignX, sign.AlignY, sign.Pivot) = (Align.Start, Align.Start, new(.5f, 1));
        var depth = Depth(entity);
        var behind = 0;
        foreach (var other in Signs)
            if (other.Get<WorldSign>().Node.Parent == layer && Depth(other) > depth) behind++;
        layer.Insert(behind, sign);

        float Depth(Entity at) => Vector3.Dot(at.Get<WorldPosition>().Value, camera.Forward);
    }

    /// <summary>Out of the window it is switched off, so that it costs nothing there.</summary>
    static void Lay(Entity entity, WorldCamera camera, UiRoot ui)
    {
        var (sign, height) = entity.Get<WorldSign>();
        var (point, isBehind) = camera.ToWindow(entity.Get<WorldPosition>().Value + new Vector3(0, height, 0));
        var size = sign.Measure(ui.Size);
        var corner = point / ui.Unit - new Vector2(size.X / 2, size.Y);
        sign.Position = new(corner, 0);
        sign.Active = !isBehind && new Rect(corner, size).Overlaps(new(Vector2.Zero, ui.Size));
    }
}
