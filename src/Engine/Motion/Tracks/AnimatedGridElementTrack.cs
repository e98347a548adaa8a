using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

public sealed record AnimatedGridElementClip(float Start, float End, bool InsideGrid) : Clip(Start, End);

/// <summary>Puts an element into its grid, or out of it, as the last clip says: from the first frame on.</summary>
public sealed class AnimatedGridElementTrack(AnimatedGridElement? element, params AnimatedGridElementClip[] clips)
    : Track
{
    internal override void Show(float time)
    {
        if (element is { Exists: true }) element.InsideGrid = clips is [.., { InsideGrid: true }];
    }
}
