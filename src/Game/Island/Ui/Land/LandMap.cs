using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Grounds;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Island.Ui.Land;

/// <summary>
/// A small map of an island, turned as the player sees it: the player's land, the wild, and the piece that is meant.
/// </summary>
sealed class LandMap(BuildingGround ground, int meant) : UiNode
{
    public static readonly Gradient Sea = new(0xFF4FB8DC, 0xFF7FD6DF);

    protected override Picture Look(int width, int height) => new Map(width, height, ground, meant);

    sealed record Map(int Width, int Height, BuildingGround Ground, int Meant) : Picture(Width, Height)
    {
        /// <summary>Degrees that the camera is turned, and how flat it sees the ground.</summary>
        const float Turn = 35, Flatness = .78f;

        /// <summary>Around each piece of land, in pieces; and the part of the map that the island fills.</summary>
        const float Beach = .35f, Margin = .94f;

        static readonly Gradient
            Shore = new SKColor(0xFFF3DFA4), Wild = new SKColor(0xFF5F9E4C), Owned = new SKColor(0xFFA9DB74);

        BuildingGroundImmutableData Layout => Ground.Layout;

        public override void Paint(Painter painter)
        {
            var land = Layout.AvailableExpansions.ToList();
            var turned = SKMatrix.CreateRotationDegrees(Turn).PostConcat(SKMatrix.CreateScale(1, Flatness));
            var bounds = land.Select(piece => turned.MapRect(Square(piece, Beach))).Aggregate(SKRect.Union);
            var box = painter.Box;
            var scale = Margin * Math.Min(box.Width / bounds.Width, box.Height / bounds.Height);
            painter.Canvas.Translate(box.MidX, box.MidY);
            painter.Canvas.Scale(scale);
            painter.Canvas.Translate(-bounds.MidX, -bounds.MidY);
            painter.Canvas.Concat(turned);
            foreach (var piece in land) Fill(painter, piece, Beach, Shore);
            foreach (var piece in land) Fill(painter, piece, -.04f, Ground.Unlocked.Contains(piece) ? Owned : Wild);
            Fill(painter, Meant, .08f, Palette.White);
            Fill(painter, Meant, -.02f, Palette.Orange);
        }

        void Fill(Painter painter, int piece, float edge, Gradient colors) =>
            painter.Fill(Square(piece, edge), .12f + MathF.Max(0, edge), colors);

        /// <param name="edge">How far it reaches beyond its own square.</param>
        SKRect Square(int piece, float edge)
        {
            var place = Layout.ExpansionIdToPosition(piece);
            return SKRect.Inflate(SKRect.Create(place.X, place.Y, 1, 1), edge, edge);
        }
    }
}
