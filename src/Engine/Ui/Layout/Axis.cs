using System.Numerics;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

public enum Axis { Horizontal, Vertical }

/// <summary>Lets rows and columns, and lists of either direction, share their code.</summary>
static class AxisExtensions
{
    extension(Axis axis)
    {
        public float Along(Vector2 size) => axis == Axis.Horizontal ? size.X : size.Y;

        public float Across(Vector2 size) => axis == Axis.Horizontal ? size.Y : size.X;

        public Vector2 Vector(float along, float across) =>
            axis == Axis.Horizontal ? new(along, across) : new(across, along);
    }
}
