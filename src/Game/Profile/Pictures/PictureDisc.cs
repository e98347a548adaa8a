/*
 * Draws the icon of a resource, clipped to a coloured disc, or nothing while Resource is null.
 * Look picks the backdrop and the size and hands them to a Disc, which does the painting.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Profile.Pictures;

/// <summary>A profile picture on a coloured disc, whose edge lies under the frame.</summary>
sealed class PictureDisc : UiNode
{
    static readonly Gradient[] Backdrops =
    [
        new(0xFFBDEBF8, 0xFF7CC8EC), new(0xFFD9F2AE, 0xFF9BD76B), new(0xFFFFE9AE, 0xFFFAC568),
        new(0xFFFFD5D0, 0xFFF9A3A0), new(0xFFE6D4FC, 0xFFBD9BEE),
    ];

    public ResourceType? Resource { get; set => SetLook(ref field, value); }

    /// <summary>
    /// The id picks the colour, so a resource has the same one everywhere: ids 1 to 5 take the
    /// backdrops in order, and 6 starts again. An id must be at least 1, as 0 would give the index
    /// -1.
    /// </summary>
    protected override Picture? Look(int width, int height) => Resource is { } resource
        ? new Disc(resource.Icon, Backdrops[(resource.Id.Value - 1) % Backdrops.Length], Math.Min(width, height))
        : null;

    sealed record Disc(string Icon, Gradient Backdrop, int Size) : Picture(Size, Size)
    {
        public override void Paint(Painter painter)
        {
            var size = painter.Box.Width;
            // At size 100 the disc's radius is 42, equal to that of the rings in FrameIcons.
            var disc = SKRect.Inflate(painter.Box, -.08f * size, -.08f * size);
            painter.Fill(disc, size, Backdrop);
            using var round = new SKRoundRect(disc, size);
            painter.Canvas.ClipRoundRect(round, antialias: true);
            painter.Icon(Icon, SKRect.Create(.17f * size, .2f * size, .66f * size, .66f * size));
        }
    }
}
