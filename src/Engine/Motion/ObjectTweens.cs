using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;
using SkiaSharp;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>
/// The common tweens. An explicit start value is applied at once, so that no frame shows the old one.
/// </summary>
public static class ObjectTweens
{
    extension(Tween)
    {
        public static Tween Move(
            SceneObject target, Vector3 to, float seconds, Ease ease = Ease.OutQuad, Vector3? from = null) =>
            Tween.Change(target, ObjectProperties.Position, to, seconds, ease, from);

        public static Tween Scale(
            SceneObject target, float to, float seconds, Ease ease = Ease.OutQuad, float? from = null) =>
            Tween.Change(target, ObjectProperties.Scale, new(to), seconds, ease, from is { } size ? new(size) : null);

        public static Tween Turn(
            SceneObject target, Quaternion to, float seconds, Ease ease = Ease.OutQuad, Quaternion? from = null) =>
            Tween.Change(target, ObjectProperties.Rotation, to, seconds, ease, from);

        /// <summary>Pushes the size by a share of the normal one; it swings back to where it was.</summary>
        public static Tween PunchScale(
            SceneObject target, Vector3 by, float seconds, int swings = 4, float elasticity = 1) =>
            new Punch(target, ObjectProperties.Scale, by, seconds, swings, elasticity);

        public static Tween PunchPosition(
            SceneObject target, Vector3 by, float seconds, int swings = 4, float elasticity = 1) =>
            new Punch(target, ObjectProperties.Position, by, seconds, swings, elasticity);

        /// <summary>Both curves are read at the elapsed seconds; without one, it speeds up and slows down.</summary>
        public static Tween Fly(
            SceneObject target, Bezier path, float seconds,
            Func<float, float>? progress = null, Func<float, float>? scale = null) =>
            new Flight(target, path, seconds, progress ?? (time => Ease.InOutQuad.Evaluate(time, seconds)), scale);

        public static Tween Value(
            Behaviour owner, float from, float to, float seconds, Action<float> show, Ease ease = Ease.OutQuad) =>
            Tween.Value(owner, from, to, seconds, show, Blend.Number, ease);

        public static Tween Color(
            Behaviour owner, SKColor from, SKColor to, float seconds, Action<SKColor> show, Ease ease = Ease.OutQuad) =>
            Tween.Value(owner, from, to, seconds, show, Blend.Color, ease);

        /// <summary>Counts; <paramref name="show"/> is called only when the number changes.</summary>
        public static Tween Count(
            Behaviour owner, long from, long to, float seconds, Action<long> show, Ease ease = Ease.OutQuad)
        {
            long? shown = null;
            return Tween.Value(owner, from, to, seconds, number =>
            {
                if (number == shown) return;
                shown = number;
                show(number);
            }, Blend.Whole, ease);
        }

        /// <summary>For values that no object has.</summary>
        public static Tween Value<T>(
            Behaviour owner, T from, T to, float seconds, Action<T> show, Func<T, T, float, T> blend, Ease ease)
            where T : struct =>
            new ValueTween<Action<T>, T>(owner, show, new(_ => from, (call, value) => call(value), blend),
                from, to, seconds, ease);

        /// <summary>For any property of an object.</summary>
        public static Tween Change<TTarget, T>(
            TTarget target, Property<TTarget, T> property, T to, float seconds, Ease ease = Ease.OutQuad,
            T? from = null)
            where TTarget : Behaviour where T : struct =>
            new ValueTween<TTarget, T>(target, target, property, from, to, seconds, ease);
    }
}
