using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Engine.Motion.Tracks;

public sealed record UiGroupClip(float Start, float End, float Alpha) : Clip(Start, End);

/// <summary>Sets the opacity of a subtree: 0 between its clips, and as it was found once the timeline stops.</summary>
public sealed class UiGroupTrack(UiNode? group, params UiGroupClip[] clips) : ClipTrack<UiGroupClip>(clips)
{
    float? original;

    internal override void Show(float time)
    {
        if (group is not { Exists: true }) return;
        original ??= group.Opacity;
        var opacity = 0f;
        foreach (var clip in Clips) opacity += WeightOf(clip, time) * clip.Alpha;
        group.Opacity = opacity;
    }

    internal override void Stop()
    {
        if (group is { Exists: true } && original is { } opacity) group.Opacity = opacity;
        original = null;
    }
}
