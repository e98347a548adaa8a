using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Behaviours;

/// <summary>Starts the animation of a figure anew, in a loop, each time its object is switched on.</summary>
public sealed class PlaySkeletonAnimationOnEnable(TimelinePlayer player, Timeline animation) : Component
{
    protected override void OnEnabled()
    {
        player.Timeline = animation;
        player.Wrap = WrapMode.Loop;
        player.Play();
    }
}
