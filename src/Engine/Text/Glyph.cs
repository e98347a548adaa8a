using System.Numerics;

namespace Kestrel.Tidewood.Engine.Text;

/// <summary>One drawn letter, mark, space or icon.</summary>
struct Glyph
{
    public ushort Id;

    /// <summary>Of the first letter it stands for, in the text.</summary>
    public int Index;

    /// <summary>None for icons and line breaks.</summary>
    public FontFace? Face;

    public SpanStyle Accent;

    /// <summary>See <see cref="ReadingDirection"/>.</summary>
    public byte Direction;

    /// <summary>Room it takes, and where it is drawn within: in layout units before any shrinking.</summary>
    public float Advance;
    public Vector2 Offset;
}
