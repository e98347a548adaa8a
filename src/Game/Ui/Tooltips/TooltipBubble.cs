using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>A speech bubble that points at what it explains, on the first side with enough room.</summary>
sealed class TooltipBubble : UiNode
{
    /// <summary>Layout units between the bubble and its object, and between the bubble and the window's edge.</summary>
    const float Distance = 21, Border = 12;

    static readonly Vector2 TipSize = new(42, 27);

    /// <summary>Above, below, right, left.</summary>
    static readonly Vector2[] Sides = [-Vector2.UnitY, Vector2.UnitY, Vector2.UnitX, -Vector2.UnitX];

    static readonly PlateStyle Plate = new(Palette.White, 33) { OutlineColor = Palette.Groove.Top, Shadow = 9 };

    readonly TipView tip = new() { IgnoresLayout = true };

    public TooltipBubble(Tooltip source, UiNode content)
    {
        (Name, Source) = ("tooltip", source);
        (Align, MaxWidth, Padding, Opacity) = (Align.Start, 620, new(33, 24), 0);
        Children = [content, tip];
    }

    public Tooltip Source { get; }

    public void Leave() => InBackground(async () =>
    {
        try
        {
            await Tween.Fade(this, 0, .1f);
        }
        finally
        {
            Destroy();
        }
    });

    protected override void OnStarted()
    {
        var ui = Get<UiRoot>();
        Place(Source.At.WindowBounds * (1 / ui.Unit), new Rect(Vector2.Zero, ui.Size).Grown(-Border));
        Tween.Fade(this, 1, .12f);
        Tween.Scale(this, 1, .2f, Ease.OutBack, from: .9f);
    }

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plate);

    void Place(Rect target, Rect window)
    {
        var size = Measure(window.Size);
        var side = Sides.FirstOrDefault(side => !PlaceOn(side).Overlaps(target), Sides[0]);
        var place = PlaceOn(side);
        Position = new(place.Position, 0);

        // The tip stands on the edge that faces the object, and not on a round corner.
        var corner = new Vector2(Plate.Radius + TipSize.X / 2);
        var foot = Vector2.Clamp(target.Center - place.Position, corner, Vector2.Max(corner, size - corner));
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

    sealed class TipView : UiNode
    {
        protected override Picture Look(int width, int height) => new Tip(width, height, Palette.White);
    }
}
