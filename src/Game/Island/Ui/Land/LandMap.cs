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

        static readonly Gradient
            Shore = new SKColor(0xFFF3DFA4), Wild = new SKColor(0xFF5F9E4C), Owned = new SKColor(0xFFA9DB74);

        BuildingGroundImmutableData Layout => Ground.Layout;

        public override void Paint(Painter painter)
        {
            var land = Layout.AvailableExpansions.ToList();
            var span = Math.Max(land.Max(Column) - land.Min(Column), land.Max(Row) - land.Min(Row));
            var scale = painter.Box.Width / (span + 2.9f);
            painter.Canvas.Translate(painter.Box.MidX, painter.Box.MidY);
            painter.Canvas.Scale(scale, scale * Flatness);
            painter.Canvas.RotateDegrees(Turn);
            painter.Canvas.Translate(-(float)land.Average(Column) - .5f, -(float)land.Average(Row) - .5f);
            foreach (var piece in land) Fill(painter, piece, .35f, Shore);
            foreach (var piece in land) Fill(painter, piece, -.04f, Ground.Unlocked.Contains(piece) ? Owned : Wild);
            Fill(painter, Meant, .08f, Palette.White);
            Fill(painter, Meant, -.02f, Palette.Orange);
        }

        /// <param name="edge">How far it reaches beyond its own square.</param>
        void Fill(Painter painter, int piece, float edge, Gradient colors)
        {
            var square = SKRect.Create(Column(piece), Row(piece), 1, 1);
            square.Inflate(edge, edge);
            painter.Fill(square, .12f + MathF.Max(0, edge), colors);
        }

        int Column(int piece) => Layout.ExpansionIdToPosition(piece).X;

        int Row(int piece) => Layout.ExpansionIdToPosition(piece).Y;
    }
}
