/*
 * Builds the water effects out of two particle settings, Rings and Drops, which the variants copy
 * with a few values changed. AddTo registers the two small models that the particles are drawn
 * with, and a factory for each one-shot effect. Create joins rings and drops into one object, and
 * OneShot adds the helper for effects spawned by key.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Effects;

/// <summary>Rings and drops on the water: two models, and one-shot effects by their keys.</summary>
static class WaterEffects
{
    public const string Drop = "fishing/drop", Ring = "fishing/ring";
    public const string Ripple = "fishing/ripple", Splash = "fishing/splash", Bite = "fishing/bite";

    /// <summary>
    /// Has to stay above Spray: static fields are initialised in the order they are written, and
    /// Spray copies this one.
    /// </summary>
    static readonly ParticleEffect Drops = new()
    {
        Burst = 12, Area = new(.3f, 0, .3f), Spread = .35f, Speed = new(3, 5), Gravity = new(0, -13, 0),
        Life = new(.45f, .65f), Size = new(.7f, 1.4f), FadeIn = .01f,
    };

    static readonly ParticleEffect Rings = new()
    {
        Burst = 1, Speed = 0, Life = .8f, Size = .25f, Growth = 4, FadeIn = .01f, FadeOut = .8f,
    };

    /// <summary>Of a fish that fights.</summary>
    public static readonly ParticleEffect Spray = Drops with { Burst = 0, Rate = 34, Loops = true, Speed = new(2, 4) };

    public static void AddTo(GameSetup game)
    {
        game.Model(Drop, b => b.Ball(0, 0, 0, .08f, Palette.Fog, sides: 6, rings: 4));
        game.Model(Ring, b => FlatRing(b.At(0, .06f, 0), .9f, 1, Palette.Fog));
        // Create takes both kinds of particles, so a mere ripple passes drops with a burst of 0.
        game.View(Ripple, () => OneShot(Create(Rings, Drops with { Burst = 0 })));
        game.View(Splash, () => OneShot(CreateSplash()));
        game.View(Bite, () => OneShot(Create(
            Rings with { Rate = 4, Duration = 1, Life = .5f, Growth = 8 },
            Drops with { Burst = 26, Speed = new(4, 7), Size = new(1, 1.9f) })));
    }

    /// <summary>
    /// Comes without the one-shot helper, so that an owner can keep the splash and play it again.
    /// </summary>
    public static WorldParticles CreateSplash() => Create(Rings with { Growth = 6 }, Drops);

    public static void FlatRing(MeshBuilder b, float inner, float outer, Rgb color)
    {
        const int Sides = 28;
        Vector3 At(int side, float radius) =>
            new Vector3(MathF.Sin(side * MathF.Tau / Sides), 0, MathF.Cos(side * MathF.Tau / Sides)) * radius;

        // The last quad joins side 27 to side 28, which is a full turn and so meets side 0 again.
        for (var i = 0; i < Sides; i++) b.Quad(At(i, inner), At(i, outer), At(i + 1, outer), At(i + 1, inner), color);
    }

    /// <summary>
    /// The drops are a child of the rings, so Emitter of the result is that of the rings.
    /// </summary>
    static WorldParticles Create(ParticleEffect rings, ParticleEffect drops) =>
        new(rings, Ring) { Fades = true, Children = [new WorldParticles(drops, Drop)] };

    static WorldParticles OneShot(WorldParticles effect)
    {
        effect.Add(new ParticleVFXHelper(effect.Emitter));
        return effect;
    }
}
