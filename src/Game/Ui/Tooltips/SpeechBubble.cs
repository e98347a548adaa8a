using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>A white plate with a tip that points at something. Its parent must fill the window.</summary>
public class SpeechBubble : UiNode
{
    /// <summary>Layout units between the bubble and its object, and between the bubble and the window's edge.</summary>
    const float Distance = 21, Border = 18;

    static readonly Vector2 TipSize = new(42, 27);
    static readonly PlateStyle Plate = new(Palette.White, 33) { OutlineColor = Palette.Groove.Top, Shadow = 9 };

    readonly TipView tip = new() { IgnoresLayout = true };

    public SpeechBubble()
    {
        Align = Align.Start;
        Padding = new(33, 24);
        Children = [tip];
    }

    /// <summary>Goes to the first side with enough room: above, below, right, left.</summary>
    public void PointAt(Rect windowBounds, bool prefersBelow = false)
    {
        var ui = Get<UiRoot>();
        var target = windowBounds * (1 / ui.Unit);
        var window = new Rect(Vector2.Zero, ui.Size).Grown(-Border);
        var size = Measure(window.Size);
        var first = prefersBelow ? Vector2.UnitY : -Vector2.UnitY;
        Vector2[] sides = [first, -first, Vector2.UnitX, -Vector2.UnitX];
        var side = sides.FirstOrDefault(side => !PlaceOn(side).Overlaps(target.Grown(1)), first);
        var place = PlaceOn(side);
        Position = new(place.Position, 0);

        // The tip stands on the edge that faces the object, and not on a round corner.
        var corner = new Vector2(Plate.Radius + TipSize.X / 2);
        corner = Vector2.Min(corner, size / 2);
        var foot = Vector2.Clamp(target.Center - place.Position, corner, size - corner);
        if (side.X == 0) foot.Y = side.Y < 0 ? size.Y : 0;
        else foot.X = side.X < 0 ? size.X : 0;
        var middle = foot - side * (TipSize.Y / 2 - Tip.Overlap);
        tip.Arrange(new(middle - TipSize / 2, TipSize));
        tip.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(side.X, -side.Y));
        Pivot = foot / size;

        Rect PlaceOn(Vector2 side)
        {
            var corner = target.Center + side * ((target.Size + size) / 2 + new Vector2(Distance)) - size / 2;
            var last = Vector2.Max(window.Position, window.Position + window.Size - size);
            return new(Vector2.Clamp(corner, window.Position, last), size);
        }
    }

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plate);

    sealed class TipView : UiNode
    {
        protected override Picture Look(int width, int height) => new Tip(width, height, Palette.White);
    }
}
