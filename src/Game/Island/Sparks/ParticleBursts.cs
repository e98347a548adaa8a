/*
 * Makes one-shot particle effects from model sets and motion settings that are built once and
 * shared by every burst. A factory picks one of each and returns the burst at the given place, and
 * the caller adds it to the stage. For cleared land the models depend on the effect asked for,
 * with leaves for any value that has no case of its own, while the motion stays the same.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Island.Sparks;

/// <summary>One-shot particle effects: <c>Stage.Root.Add(ParticleBursts.Confetti(place))</c>.</summary>
public static class ParticleBursts
{
    /// <summary>
    /// Mind the names: the Sparks effect of cleared land takes the flat papers of Glitter, while
    /// the Sparks set here holds round puffs and belongs to Sparkles.
    /// </summary>
    static readonly Model[]
        Papers = Cut(Palette.RoofRed, Palette.RoofBlue, Palette.Wheat, Palette.Blossom, Palette.LeafLight),
        Foliage = Cut(Palette.Leaf, Palette.LeafLight, Palette.Pine),
        Petals = Cut(Palette.Blossom, Palette.White, Palette.Maple),
        Glitter = Cut(Palette.Crystal, Palette.Violet, Palette.White),
        Sparks = [Puff(Palette.Wheat), Puff(Palette.White)],
        Puffs = [Puff(Palette.Sand), Puff(Palette.White)];

    /// <summary>
    /// Thrown serves confetti, leaves and cleared land, so a change to it shows in all three.
    /// Rising and Whirled set no gravity or spin.
    /// </summary>
    static readonly ParticleEffect
        Thrown = new()
        {
            Burst = 44, Area = new(3, .6f, 3), Spread = .55f, Speed = new(4, 8.5f), Drag = 1.1f,
            Gravity = new(0, -8, 0), Life = new(1, 1.8f), Size = new(2, 3.4f), Growth = .6f, Spin = new(-9, 9),
        },
        Rising = new()
        {
            Burst = 22, Area = new(2.6f, .4f, 2.6f), Spread = .2f, Speed = new(3, 6), Drag = 2.2f,
            Life = new(.5f, 1), Size = new(.4f, .75f), Growth = .1f,
        },
        Whirled = new()
        {
            Burst = 14, Area = new(2, 0, 2), Spread = .8f, Speed = new(.8f, 2), Drag = 3,
            Life = new(.35f, .7f), Size = new(.6f, 1.2f), Growth = .1f,
        };

    /// <summary>Something is finished.</summary>
    public static Burst Confetti(Vector3 place) => new(Thrown, Papers) { Position = place };

    /// <summary>Land was cleared.</summary>
    public static Burst Of(ExpansionUnlockedVfx effect, Vector3 place) => new(Thrown, effect switch
    {
        ExpansionUnlockedVfx.Petals => Petals,
        ExpansionUnlockedVfx.Sparks => Glitter,
        _ => Foliage,
    })
    { Position = place };

    /// <summary>Something sets to work.</summary>
    public static Burst Sparkles(Vector3 place) => new(Rising, Sparks) { Position = place };

    /// <summary>Something green had to go.</summary>
    public static Burst Leaves(Vector3 place) => new(Thrown, Foliage) { Position = place };

    /// <summary>Something heavy was set down.</summary>
    public static Burst Dust(Vector3 place) => new(Whirled, Puffs) { Position = place };

    /// <summary>
    /// Gives one model for each colour, in the order of the colours. A colour given twice would
    /// yield two models.
    /// </summary>
    static Model[] Cut(params ReadOnlySpan<Rgb> colors)
    {
        var papers = new Model[colors.Length];
        for (var i = 0; i < papers.Length; i++) papers[i] = Paper(colors[i]);
        return papers;
    }

    static Model Paper(Rgb color) => Model.Build(b =>
    {
        b.Quad(new(-.09f, 0, .06f), new(.09f, 0, .06f), new(.09f, 0, -.06f), new(-.09f, 0, -.06f), color);
        // The reversed corner order makes this the underside, at .85 of the shade, so that a
        // spinning paper has two visible sides.
        b.Quad(new(-.09f, 0, -.06f), new(.09f, 0, -.06f), new(.09f, 0, .06f), new(-.09f, 0, .06f), color.Shaded(.85f));
    });

    static Model Puff(Rgb color) => Model.Build(b => b.Ball(0, .1f, 0, .22f, color, sides: 6, rings: 4));
}
