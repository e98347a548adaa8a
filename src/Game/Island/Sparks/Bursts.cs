/*
 * Makes the one-shot particle effects for something finished, cleared away or set down. The models
 * and the motion settings are built once, when the class initialises, and every burst shares them.
 * Each factory pairs one motion with one set of models and returns the burst at the given place;
 * it shows only once the caller adds it to the stage.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Island.Sparks;

/// <summary>The small joys of the island. Add one where it happens: <c>Stage.Root.Add(Bursts.Confetti(place))</c>.</summary>
static class Bursts
{
    static readonly Model[]
        Papers = [.. ((Rgb[])[Palette.RoofRed, Palette.RoofBlue, Palette.Wheat, Palette.Blossom, Palette.LeafLight]).Select(Paper)],
        Foliage = [.. ((Rgb[])[Palette.Leaf, Palette.LeafLight, Palette.Pine]).Select(Paper)],
        Puffs = [Puff(Palette.Sand), Puff(Palette.White)];

    /// <summary>
    /// Confetti and leaves both use Thrown, so a change to it alters both. Whirled sets neither
    /// gravity nor spin.
    /// </summary>
    static readonly ParticleEffect
        Thrown = new()
        {
            Burst = 36, Area = new(1.6f, .4f, 1.6f), Spread = .45f, Speed = new(3, 6.5f), Gravity = new(0, -8, 0), Drag = 1.1f,
            Life = new(.9f, 1.6f), Size = new(.8f, 1.3f), Growth = .3f, Spin = new(-9, 9),
        },
        Whirled = new()
        {
            Burst = 14, Area = new(2, 0, 2), Spread = .8f, Speed = new(.8f, 2), Drag = 3,
            Life = new(.35f, .7f), Size = new(.6f, 1.2f), Growth = .1f,
        };

    /// <summary>Something is finished.</summary>
    public static Burst Confetti(Vector3 place) => new(Thrown, Papers) { Position = place };

    /// <summary>Something green had to go.</summary>
    public static Burst Leaves(Vector3 place) => new(Thrown, Foliage) { Position = place };

    /// <summary>Something heavy was set down.</summary>
    public static Burst Dust(Vector3 place) => new(Whirled, Puffs) { Position = place };

    static Model Paper(Rgb color) => Model.Build(b =>
    {
        b.Quad(new(-.09f, 0, .06f), new(.09f, 0, .06f), new(.09f, 0, -.06f), new(-.09f, 0, -.06f), color);
        // The same corners in the opposite order form the other side, slightly darker, so that a
        // tumbling paper can be seen from above and below.
        b.Quad(new(-.09f, 0, -.06f), new(.09f, 0, -.06f), new(.09f, 0, .06f), new(-.09f, 0, .06f), color.Shaded(.85f));
    });

    static Model Puff(Rgb color) => Model.Build(b => b.Ball(0, .1f, 0, .22f, color, sides: 6, rings: 4));
}
