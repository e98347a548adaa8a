using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Game.Quests.Characters;

/// <summary>How a figure holds itself. Lengths are the model's units, angles radians away from rest.</summary>
/// <param name="Lift">Of the whole figure.</param>
/// <param name="Breath">How much the body is stretched.</param>
/// <param name="WavingArm">Outwards.</param>
readonly record struct Pose(float Lift, float Breath, float HeadTilt, float HeadDrop, float WavingArm, float HoldingArm)
{
    /// <summary>Seconds that an animation takes if it doesn't loop.</summary>
    public const float Duration = 1.8f;

    public static Pose Of(CharacterEmotion emotion, float seconds)
    {
        var breath = MathF.Sin(seconds * 1.9f);
        var sway = MathF.Sin(seconds * .8f);
        var beat = MathF.Sin(seconds * 5);
        var rest = new Pose(0, .014f * breath, .025f * sway, 0, .04f * breath, .04f * breath);
        return emotion switch
        {
            CharacterEmotion.Happy => rest with
            {
                Lift = .035f * MathF.Abs(beat), HeadTilt = .06f * beat,
                WavingArm = 1.55f + .2f * beat, HoldingArm = .4f - .1f * beat,
            },
            CharacterEmotion.Sad => rest with
            {
                HeadTilt = -.08f + .015f * sway, HeadDrop = .035f, WavingArm = -.25f, HoldingArm = -.2f,
            },
            CharacterEmotion.Surprised => rest with
            {
                Breath = .03f + .008f * breath, HeadDrop = -.012f, WavingArm = .8f, HoldingArm = .45f,
            },
            CharacterEmotion.Thinking => rest with { HeadTilt = .11f + .02f * sway, WavingArm = -2.2f },
            CharacterEmotion.Greeting => rest with
            {
                HeadTilt = .09f, WavingArm = 1.65f + .35f * MathF.Sin(seconds * 11),
            },
            _ => rest,
        };
    }

    public Pose Towards(Pose other, float share) => new(
        float.Lerp(Lift, other.Lift, share), float.Lerp(Breath, other.Breath, share),
        float.Lerp(HeadTilt, other.HeadTilt, share), float.Lerp(HeadDrop, other.HeadDrop, share),
        float.Lerp(WavingArm, other.WavingArm, share), float.Lerp(HoldingArm, other.HoldingArm, share));
}
