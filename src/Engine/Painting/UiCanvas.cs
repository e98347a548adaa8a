using System.Numerics;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>What the interface is drawn with, from back to front. Everything is gathered into as few draw calls as possible.</summary>
public sealed class UiCanvas(PictureCache pictures)
{
    readonly Stack<Rect> clips = [];

    public PaintedPicture Find(Picture picture) => pictures.Find(picture);

    /// <summary>
    /// Draws a picture with <paramref name="place"/> leading from its pixels to the window's. One that is neither turned
    /// nor scaled lands on whole pixels and stays sharp.
    /// </summary>
    /// <param name="part">Only this rectangle of the picture.</param>
    public void Draw(PaintedPicture picture, Matrix3x2 place, Tint tint, Rect? part = null)
    {
    }

    /// <summary>A plain rectangle of the window.</summary>
    public void Fill(Rect window, SKColor color, Tint tint)
    {
    }

    /// <summary>Until <see cref="PopClip"/>, nothing is drawn outside this rectangle of the window and those around it.</summary>
    public void PushClip(Rect window) => clips.Push(clips.TryPeek(out var outer) ? outer.Within(window) : window);

    public void PopClip() => clips.Pop();

    /// <summary>Puts everything on the screen.</summary>
    public void EndFrame() => pictures.EndFrame();
}
