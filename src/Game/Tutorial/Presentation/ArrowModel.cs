using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Palette = Kestrel.Tidewood.Game.World.Models.Palette;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>
/// The arrow of the interface, for the world: flat, turned to the camera, with its tip down at the origin.
/// </summary>
static class ArrowModel
{
    const float Size = 2.4f, DepthOfRim = .05f;
    const int SidesOfCorner = 8;

    public static readonly Model Shape = Model.Build(b =>
    {
        AddLayer(b, Arrow.Rim / 2, DepthOfRim, Palette.Wall);
        AddLayer(b, Arrow.Rounding / 2, 0, Palette.Mango);
    });

    /// <param name="reach">How far the layer reaches beyond the corners.</param>
    static void AddLayer(MeshBuilder b, float reach, float depth, Rgb color)
    {
        var corners = Arrow.Corners;
        Fill(corners[0], corners[1], corners[5], corners[6]);
        Fill(corners[2], corners[3], corners[4]);
        for (var i = 0; i < corners.Count; i++)
        {
            var (from, to) = (corners[i], corners[(i + 1) % corners.Count]);
            var aside = Vector2.Normalize(new(to.Y - from.Y, from.X - to.X)) * reach;
            Fill(from + aside, to + aside, to - aside, from - aside);
            Fill([.. Enumerable.Range(0, SidesOfCorner).Select(side =>
                from + reach * new Vector2(MathF.Cos(AngleOf(side)), MathF.Sin(AngleOf(side))))]);
        }

        static float AngleOf(int side) => MathF.Tau * side / SidesOfCorner;

        // The corners run clockwise in a picture whose y counts down.
        void Fill(params ReadOnlySpan<Vector2> outline)
        {
            for (var i = 2; i < outline.Length; i++) b.Tri(At(outline[0]), At(outline[i]), At(outline[i - 1]), color);
        }

        Vector3 At(Vector2 point) =>
            new((point.Y - corners[3].Y) * Size, (corners[3].X - point.X) * Size, depth);
    }
}
