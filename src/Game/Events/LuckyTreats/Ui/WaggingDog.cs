/*
 * Shows the dog as one of a handful of painted pictures, chosen by time. Update advances a frame
 * counter and makes a pose of it, and Show changes the picture when the pose differs from the last
 * one. Each pose is painted when first needed, and its key is kept in the dictionary. A click
 * starts a pat, which Update counts down.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats.Ui;

/// <summary>The dog as a flip book: he wags and blinks, and a click pats him.</summary>
sealed class WaggingDog : UiNode, IUpdated, IClickable
{
    const int Detail = 640;
    const float FramesPerSecond = 12, PatSeconds = 1.4f;
    const int FramesBetweenBlinks = 42;

    /// <summary>
    /// Three different angles, each with eyes open or shut, make at most six pictures to paint.
    /// </summary>
    static readonly float[] Wags = [-.35f, 0, .35f, 0];

    readonly PhotoView picture;
    readonly Dictionary<DogPose, string> keys = [];
    float frames, pattedLeft;
    DogPose? shown;

    public WaggingDog()
    {
        BlocksPointer = true;
        picture = Add(new PhotoView());
    }

    public void Update(float delta)
    {
        pattedLeft -= delta;
        var isPatted = pattedLeft > 0;
        frames += delta * FramesPerSecond * (isPatted ? 2 : 1);
        var frame = (int)frames;
        // Frames 40 and 41 of every 42 have the eyes shut: a sixth of a second every 3.5 seconds
        // at the usual pace.
        var isBlinking = frame % FramesBetweenBlinks >= FramesBetweenBlinks - 2;
        Show(new(Wags[frame % Wags.Length], Tilt: .14f, AreEyesShut: isPatted || isBlinking));
    }

    public void OnClick(PointerEvent pointer)
    {
        // Clicks during a pat are dropped, so bark and punch don't pile up.
        if (pattedLeft > 0) return;
        pattedLeft = PatSeconds;
        Get<IAudioService>().Play(DogModels.Bark);
        Tween.PunchScale(picture, new(.06f, -.08f, 0), .5f);
    }

    /// <summary>
    /// A step of zero picks a picture at once without moving the time on.
    /// </summary>
    protected override void OnEnabled() => Update(0);

    void Show(DogPose pose)
    {
        if (pose == shown) return;
        shown = pose;
        if (!keys.TryGetValue(pose, out var key)) keys[pose] = key = Paint(pose);
        picture.Key = key;
    }

    string Paint(DogPose pose) => Get<Portraits>().Of($"portraits/{pose}", b => DogModels.Portrait(b, pose), Detail);
}
