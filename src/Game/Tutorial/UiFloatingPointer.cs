using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <summary>An arrow that nudges towards a control, and goes along with it.</summary>
sealed class UiFloatingPointer : UiNode, IUpdated
{
    const float Length = 96, Gap = 9, Nudge = 18, Speed = 4;

    readonly UiNode target;
    readonly Vector2 offset;
    float seconds;

    /// <param name="offset">Its place, in half sizes of the control from that one's middle.</param>
    /// <param name="degrees">Clockwise; at 0 it points to the right.</param>
    public UiFloatingPointer(UiNode target, Vector2 offset, float degrees)
    {
        this.target = target;
        this.offset = offset;
        Width = Length;
        Height = Length;
        Align = Align.Start;
        Interactable = false;
        Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));
    }

    public void Update(float delta)
    {
        seconds += delta;
        var bounds = target.WindowBounds * (1 / Get<UiRoot>().Unit);
        var distance = Length / 2 + Gap + Nudge * MathF.Abs(MathF.Sin(seconds * Speed));
        Position =
            new(bounds.Center + offset * (bounds.Size / 2 + new Vector2(distance)) - new Vector2(Length / 2), 0);
    }

    protected override Picture Look(int width, int height) => new Arrow(width, Palette.Orange);

    protected override void OnEnabled()
    {
        Update(0);
        Tween.Scale(this, 1, .25f, Ease.OutBack, from: .3f);
    }
}
