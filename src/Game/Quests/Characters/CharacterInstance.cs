using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Characters.Figures;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Quests.Characters;

/// <summary>
/// A living picture of a character, as large as fits: whole (2 : 3), head and shoulders, or in a disc (both square).
/// </summary>
public sealed class CharacterInstance : UiNode, IUpdated
{
    const float BlinkEvery = 3.7f, BlinkSeconds = .13f;

    /// <summary>How quickly one pose gives way to the next, per second.</summary>
    const float Agility = 14;

    readonly Queue<(CharacterEmotion Animation, bool Loop)> queued = [];
    readonly Dictionary<(CharacterAppearanceType, int Facing), Puppet> puppets = [];
    (Id<Character>, Vector2 Size, float Unit) puppetsMadeFor;
    Pose? pose;
    float seconds, remaining = float.PositiveInfinity;

    public CharacterInstance(CharacterAppearance? appearance = null) => Appearance = appearance;

    public CharacterInstance(Id<Character> character, CharacterAppearanceType type, CharacterEmotion emotion = default)
        : this(new CharacterAppearance(character, emotion, type)) { }

    /// <summary>None shows nothing. A greeting is only an animation, not a picture.</summary>
    public CharacterAppearance? Appearance
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value is { Emotion: CharacterEmotion.Greeting } shown)
                Log.Error<Character>($"Did not find reference for {shown.AppearanceType} {shown.Emotion} "
                    + $"on character {shown.Character}, using default instead");
            queued.Clear();
            Start(value is { Emotion: not CharacterEmotion.Greeting and var emotion } ? emotion : default, loop: true);
        }
    }

    /// <summary>Where it looks: -1 to the left, 0 ahead, 1 to the right.</summary>
    public int Facing { get; set; }

    /// <summary>What face and limbs are doing.</summary>
    public CharacterEmotion Animation { get; private set; }

    /// <summary>The last frame couldn't show it, because its pictures were still being painted.</summary>
    public bool IsLoading { get; private set; }

    /// <summary>Each character has a rhythm of their own, so that a group doesn't blink together.</summary>
    float OwnSeconds => seconds + (Appearance?.Character.Value % 8 ?? 0) * .17f + BlinkSeconds;

    bool IsStill => Appearance is not { } shown
        || Get<IBalancingDataService>().Current.Characters[shown.Character].HasNoAnimations;

    public void SetColor(SKColor targetColor) => Tint = new(targetColor);

    public Tween AdjustColorTween(float duration, SKColor targetColor, Ease ease) =>
        Tween.Color(this, Tint.Color, targetColor, duration, SetColor, ease);

    /// <summary>Takes the place of what plays and of what waits.</summary>
    public void PlaySkeletonAnimation(CharacterEmotion animation, bool loop)
    {
        if (!CanAnimate("played")) return;
        queued.Clear();
        Start(animation, loop);
    }

    /// <summary>Starts when the present animation has come to its end.</summary>
    public void QueueSkeletonAnimation(CharacterEmotion animation, bool loop)
    {
        if (!CanAnimate("queued")) return;
        remaining = MathF.Min(remaining, Pose.Duration);
        queued.Enqueue((animation, loop));
    }

    public void Update(float delta)
    {
        if (IsStill) return;
        seconds += delta;
        remaining -= delta;
        if (remaining <= 0 && queued.TryDequeue(out var next)) Start(next.Animation, next.Loop && queued.Count == 0);
        var wanted = Pose.Of(Animation, OwnSeconds);
        pose = pose?.Towards(wanted, 1 - MathF.Exp(-Agility * delta)) ?? wanted;
    }

    /// <summary>Paints a picture ahead, so that it is there at once when it is shown.</summary>
    internal Task PreloadAsync(CharacterAppearance appearance, int facing, Vector2 size, float unit) =>
        PuppetFor(appearance, facing, size, unit).PrepareAsync(appearance.Emotion);

    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        if (Appearance is not { } shown || Size.X <= 0 || Size.Y <= 0) return;
        var isBlinking = !IsStill && OwnSeconds % BlinkEvery < BlinkSeconds;
        IsLoading = !PuppetFor(shown, Facing, Size, unit)
            .Draw(canvas, ToWindow, tint, pose ?? Pose.Of(Animation, 0), Animation, isBlinking);
    }

    Puppet PuppetFor(CharacterAppearance appearance, int facing, Vector2 size, float unit)
    {
        var (character, _, type) = appearance;
        if (puppetsMadeFor != (character, size, unit)) puppets.Clear();
        puppetsMadeFor = (character, size, unit);
        if (puppets.TryGetValue((type, facing), out var known)) return known;
        var figures = Get<FigureLibrary>();
        return puppets[(type, facing)] =
            new(Stage.Loop, figures.Of(character), type, figures.ColorsOf(character), facing, size, unit);
    }

    void Start(CharacterEmotion animation, bool loop)
    {
        Animation = animation;
        remaining = loop ? float.PositiveInfinity : Pose.Duration;
    }

    bool CanAnimate(string verb)
    {
        if (IsStill)
            Log.Error<CharacterInstance>(
                $"A skeleton animation was {verb} on a character instance that does not use a skeleton ({Path})");
        return !IsStill;
    }
}
