using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

public sealed record SetMaterialClip(float Start, float End, TextStyle Material) : Clip(Start, End);

/// <summary>Gives a label the style of the running clip. It keeps that style when the clip ends.</summary>
public sealed class SetMaterialTrack(Label? label, params SetMaterialClip[] clips) : ClipTrack<SetMaterialClip>(clips)
{
    internal override void Show(float time)
    {
        if (label is not { Exists: true }) return;
        foreach (var clip in Clips)
            if (WeightOf(clip, time) > 0) label.Style = clip.Material;
    }
}
