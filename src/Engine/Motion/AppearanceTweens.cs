/*
 * Builds tweens of opacity and tint by handing a target and a shared property to Tween.Change,
 * which reads and writes the value through that property. The properties are static because tweens
 * of the same one are found by its identity.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>Tweens of what things look like, in the interface and in the world.</summary>
public static class AppearanceTweens
{
    /// <summary>
    /// Replaces the whole appearance by a copy with only the opacity changed, so its other values
    /// outlast the fade.
    /// </summary>
    public static readonly Property<Effects, float> WorldOpacity = new(
        effects => effects.Appearance.Opacity,
        (effects, value) => effects.Appearance = effects.Appearance with { Opacity = value }, Blend.Number);

    static readonly Property<UiNode, float> Opacity =
        new(node => node.Opacity, (node, value) => node.Opacity = value, Blend.Number);

    static readonly Property<UiNode, Tint> Tints =
        new(node => node.Tint, (node, value) => node.Tint = value, Between);

    extension(Tween)
    {
        public static Tween Fade(
            UiNode target, float to, float seconds, Ease ease = Ease.OutQuad, float? from = null) =>
            Tween.Change(target, Opacity, to, seconds, ease, from);

        public static Tween Fade(
            Effects target, float to, float seconds, Ease ease = Ease.OutQuad, float? from = null) =>
            Tween.Change(target, WorldOpacity, to, seconds, ease, from);

        public static Tween Tint(
            UiNode target, Tint to, float seconds, Ease ease = Ease.OutQuad, Tint? from = null) =>
            Tween.Change(target, Tints, to, seconds, ease, from);
    }

    /// <summary>
    /// Only the color is rounded and kept within bytes. The numbers follow a share beyond 0 to 1:
    /// from 0 to 1, a share of 1.1 gives 1.1.
    /// </summary>
    static Tint Between(Tint from, Tint to, float share) => new(
        Blend.Color(from.Color, to.Color, share),
        Blend.Number(from.Opacity, to.Opacity, share),
        Blend.Number(from.Greyness, to.Greyness, share),
        Blend.Number(from.Flash, to.Flash, share));
}
