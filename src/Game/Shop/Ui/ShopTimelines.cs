using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Shop.Ui;

/// <summary>The small movements that draw the eye to something that can be taken.</summary>
static class ShopTimelines
{
    /// <param name="every">Seconds.</param>
    public static Timeline Hop(UiNode target, float every) => new(every)
    {
        Tracks =
        [
            Track.Keys(target, ObjectProperties.Scale,
                new(0, Vector3.One), new(.15f, new(1.18f)), new(.3f, Vector3.One), new(.45f, new(1.1f)),
                new(.6f, Vector3.One)),
        ],
    };

    public static Timeline Rattle(UiNode target, float every) => new(every)
    {
        Tracks =
        [
            Track.Keys(target, ObjectProperties.Rotation,
                new(0, Tilt(0)), new(.1f, Tilt(.12f)), new(.25f, Tilt(-.12f)), new(.4f, Tilt(.07f)),
                new(.55f, Tilt(0))),
        ],
    };

    /// <summary>When it stops, its target is put back as it was at the start.</summary>
    public static void PlayWhile(this TimelinePlayer player, bool isWanted)
    {
        if (isWanted == player.IsPlaying) return;
        if (isWanted) player.Play();
        else
        {
            player.Stop();
            player.Show(0);
        }
    }

    /// <summary>Loops another timeline; null for none.</summary>
    public static void Loop(this TimelinePlayer player, Timeline? timeline)
    {
        player.PlayWhile(false);
        player.Timeline = timeline;
        player.Wrap = WrapMode.Loop;
        player.PlayWhile(timeline is not null);
    }

    static Quaternion Tilt(float angle) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
}
