/*
 * Builds the tournament buildings and gift icons from simple shapes in code. AddTo registers a
 * builder under each key, and views, buildings and dialogs later ask for the model or icon by that
 * key. The three building methods start with Plaza, whose top lies at .2, and place their parts on
 * that height. In the calls to Box and Cone, the second number is the bottom of the shape, so
 * stacked parts add up their heights.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

/// <summary>The buildings of the three series, and the gifts on a tournament's bar.</summary>
public static class TournamentModels
{
    /// <summary>
    /// These keys also name the views and entities in TournamentBuildings, so a change here reaches
    /// them as well.
    /// </summary>
    public const string PlayerBuilding = "tournament/stand", GuildBuilding = "tournament/pavilion";
    public const string CruiseBuilding = "tournament/terminal";
    internal const string ClosedGift = "gift-closed", OpenedGift = "gift-opened";

    /// <summary>Turns a front towards the camera.</summary>
    const float ToCamera = .7f;

    /// <summary>
    /// The order matters: Terminal picks its flag colours by index, ScoreBoard starts at the second
    /// entry, and Bunting hangs one pennant per entry.
    /// </summary>
    static readonly Rgb[] Pennants = [Palette.Berry, Palette.Lemon, Palette.Teal, Palette.White];

    /// <summary>
    /// The last arm takes the cruise ship and also any value that isn't named above it.
    /// </summary>
    public static string BuildingOf(TournamentKind kind) => kind switch
    {
        TournamentKind.Player => PlayerBuilding,
        TournamentKind.Guild => GuildBuilding,
        _ => CruiseBuilding,
    };

    internal static void AddTo(GameSetup game)
    {
        game.Model(PlayerBuilding, b => Stand(b.At(0, 0, 0, ToCamera)));
        game.Model(GuildBuilding, b => Pavilion(b.At(0, 0, 0, ToCamera)));
        game.Model(CruiseBuilding, b => Terminal(b.At(0, 0, 0, ToCamera)));
        game.Get<Portraits>().AddIcon(ClosedGift, b => Gift(b, isOpen: false));
        game.Get<Portraits>().AddIcon(OpenedGift, b => Gift(b, isOpen: true));
    }

    /// <summary>A winners' podium in front of a score board.</summary>
    static void Stand(MeshBuilder b)
    {
        Plaza(b, Palette.Path);
        // The middle step is the highest, with gold on its front. Steps are .98 wide at a distance
        // of 1, which leaves a thin gap between them.
        ReadOnlySpan<(float X, float Height, Rgb Medal)> steps =
            [(-1, .6f, Palette.Ice), (0, .9f, Palette.Gold), (1, .4f, Palette.Carrot)];
        foreach (var (x, height, medal) in steps)
        {
            b.Box(x, .2f, .6f, .98f, height, .95f, Palette.White);
            b.Box(x, .2f + height, .6f, 1, .06f, 1, Palette.Berry);
            // The step's front lies at .6 + .95 / 2 = 1.075, so a medal at 1.07 is sunk in
            // slightly and doesn't float.
            b.At(x, .2f + height / 2, 1.07f).Pitched().Cone(0, 0, 0, .16f, .15f, .04f, 10, medal);
        }
        // The cup's height follows from the middle step: .2 for the plaza, .9 for the step and .06
        // for its cover make 1.16. Change them together.
        b.At(0, 1.16f, .6f, 0, .85f).Turning(.5f, cup => Trophies.Cup(cup, Palette.Gold, sides: 10));
        ScoreBoard(b.At(0, .2f, -.9f));
        foreach (var side in Parts.Sides)
        {
            Parts.Flag(b.At(side * 2, .2f, .3f), 2.5f, side < 0 ? Palette.Berry : Palette.Teal);
            Bunting(b, new(side * 2, 2.3f, .3f), new(side * 1.35f, 2.9f, -.75f));
            Parts.Bush(b.At(side * 1.9f, .15f, -1.2f), Palette.Leaf, 1.3f);
        }
    }

    static void ScoreBoard(MeshBuilder b)
    {
        foreach (var side in Parts.Sides) b.Box(side * 1.3f, 0, 0, .2f, 3, .2f, Palette.WoodDark);
        b.Box(0, 1.1f, 0, 2.5f, 1.8f, .12f, Palette.Navy);
        for (var row = 0; row < 4; row++)
        {
            // Rows go down by .36 and get shorter by .3, like scores from first to last.
            var (y, length) = (2.45f - row * .36f, 1.6f - row * .3f);
            Parts.Panel(b, -.95f, y, .07f, .22f, .22f, Pennants[(row + 1) % Pennants.Length]);
            // Subtracting .7 from half the length keeps the left ends in line at -.7. Row 0 is 1.6
            // long and reaches .9; row 3 is .7 long and reaches 0.
            Parts.Panel(b, length / 2 - .7f, y + .05f, .07f, length, .12f, Palette.White);
        }
        Roofs.Hip(b.At(0, 2.95f, 0), 2.8f, .4f, .55f, Palette.RoofRed);
    }

    /// <summary>A striped tent with a shield at its door.</summary>
    static void Pavilion(MeshBuilder b)
    {
        // Must be even, or the first and last stripe would have the same colour side by side.
        const int Stripes = 14;
        Plaza(b, Palette.Stone);
        var tent = b.At(0, .2f, -.35f);
        for (var i = 0; i < Stripes; i++)
        {
            var color = i % 2 == 0 ? Palette.RoofBlue : Palette.White;
            // From here up: the wall, the valance that hangs over it, the lower roof and the peak.
            // Each ring starts where the one below ends, except that the valance begins at 1.1 and
            // overlaps the wall. At the peak the upper radius is 0, so the quad closes to a
            // triangle.
            Stripe(i, 1.35f, 0, 1.3f, 1.3f, color);
            Stripe(i, 1.6f, 1.1f, 1.6f, 1.3f, i % 2 == 0 ? Palette.Gold : Palette.White);
            Stripe(i, 1.6f, 1.3f, .6f, 2.05f, color);
            Stripe(i, .6f, 2.05f, 0, 2.9f, color);
        }
        tent.Ball(0, 2.9f, 0, .12f, Palette.Gold);
        Parts.Flag(tent.At(0, 2.9f, 0), .7f, Palette.Berry);
        tent.Box(0, 0, 1.25f, .85f, 1.05f, .25f, Palette.Navy, .1f);
        b.Box(0, .2f, 1.55f, .8f, .02f, 1.3f, Palette.Berry);
        b.Box(1.35f, .2f, 1.2f, .55f, .4f, .55f, Palette.StoneDark, .04f);
        Trophies.Shield(b.At(1.35f, .6f, 1.2f, 0, .75f), Palette.Gold, Palette.Berry, sides: 8);
        Parts.Flag(b.At(-1.6f, .2f, 1.2f), 2, Palette.Lemon);

        // Corners run counterclockwise as seen from outside the tent. This rests on the minus sign
        // in Rim, so change neither alone.
        void Stripe(int i, float low, float bottom, float high, float top, Rgb color) =>
            tent.Quad(Rim(i, low, bottom), Rim(i + 1, low, bottom), Rim(i + 1, high, top), Rim(i, high, top), color);

        // Index 14 is a full turn and meets index 0, which closes the ring.
        static Vector3 Rim(int i, float radius, float y) =>
            new(radius * MathF.Cos(MathF.Tau * i / Stripes), y, -radius * MathF.Sin(MathF.Tau * i / Stripes));
    }

    /// <summary>A kiosk like a ship's bridge, with a funnel and a wheel.</summary>
    static void Terminal(MeshBuilder b)
    {
        Plaza(b, Palette.WoodLight);
        var house = b.At(0, .2f, -.4f);
        // Heights add up from floor to funnel: .35, then 1.4, 1.54, 2.14 and 2.74. A change to one
        // storey moves the ones above it.
        house.Box(0, 0, 0, 2.6f, .35f, 1.7f, Palette.Navy);
        house.Box(0, .35f, 0, 2.6f, 1.05f, 1.7f, Palette.White);
        house.Box(0, 1.4f, 0, 2.95f, .14f, 2.05f, Palette.RoofBlue);
        house.Box(0, 1.54f, -.1f, 1.7f, .6f, 1.1f, Palette.White, .08f);
        Parts.Panel(house, 0, 1.75f, .45f, 1.3f, .24f, Palette.Glass);
        house.Cone(0, 2.14f, -.1f, .36f, .32f, .6f, 10, Palette.Berry);
        house.Cone(0, 2.74f, -.1f, .34f, .32f, .16f, 10, Palette.Navy);
        Parts.Door(house.At(0, .1f, .85f), Palette.RoofBlue);
        foreach (var side in Parts.Sides)
        {
            var porthole = house.At(side * .82f, .9f, .85f).Pitched();
            porthole.Cone(0, 0, 0, .26f, .26f, .04f, 10, Palette.Gold);
            // The glass is .02 thicker than the gold disc, so it stands out in front of it and
            // isn't hidden.
            porthole.Cone(0, 0, 0, .19f, .19f, .06f, 10, Palette.Glass);
            Parts.Flag(b.At(side * 2, .2f, .5f), 2.2f, Pennants[side < 0 ? 1 : 2]);
            Bunting(b, new(side * 2, 2, .5f), new(side * .3f, 2.9f, -.5f));
        }
        Trophies.Wheel(b.At(1.2f, .2f, 1.35f, 0, .8f), Palette.Gold, Palette.Berry, sides: 8);
    }

    static void Plaza(MeshBuilder b, Rgb paving)
    {
        // Starts .1 below the ground and ends at .12, where the paving adds .08 and gives the
        // height of .2 that the buildings stand on.
        b.Cone(0, -.1f, 0, 2.6f, 2.5f, .22f, 14, Palette.StoneDark);
        b.Cone(0, .12f, 0, 2.35f, 2.3f, .08f, 14, paving);
    }

    static void Bunting(MeshBuilder b, Vector3 from, Vector3 to)
    {
        b.Rod(from, to, .015f, Palette.White, 3);
        for (var i = 0; i < Pennants.Length; i++)
        {
            // Each pennant takes the middle 80 percent of its quarter of the rope; the first runs
            // from .025 to .225. The tip is passed twice below, which turns the four-cornered
            // sheet into a triangle.
            var left = Vector3.Lerp(from, to, (i + .1f) / Pennants.Length);
            var right = Vector3.Lerp(from, to, (i + .9f) / Pennants.Length);
            var tip = (left + right) / 2 - new Vector3(0, .35f, 0);
            b.Sheet(left, tip, tip, right, Pennants[i]);
        }
    }

    static void Gift(MeshBuilder b, bool isOpen)
    {
        var paper = isOpen ? Palette.Leaf : Palette.Berry;
        Wrapped(b, 1, .75f);
        // Covers the paper and ribbon at the top of the box, so that the open gift looks dark
        // inside.
        if (isOpen) b.Box(0, .75f, 0, .86f, .02f, .86f, Palette.Pine.Shaded(.6f));
        // The closed lid sits at .72, a little below the box's top of .75, so no gap shows. The
        // open one is moved aside and tilted.
        var lid = isOpen ? b.At(-.35f, .95f, -.45f).Pitched(.3f).Rolled(.45f) : b.At(0, .72f, 0);
        Wrapped(lid, 1.14f, .22f);
        foreach (var side in Parts.Sides)
            lid.At(0, .22f, 0, ToCamera).Rolled(side).Ball(0, .24f, 0, .15f, Palette.Gold, 1.7f, 12, 8);

        void Wrapped(MeshBuilder box, float side, float height)
        {
            box.Box(0, 0, 0, side, height, side, paper);
            // The ribbons are slightly wider and higher than the paper, as faces at the same place
            // would hide or flicker.
            box.Box(0, 0, 0, side + .02f, height + .01f, .22f, Palette.Gold);
            box.Box(0, 0, 0, .22f, height + .01f, side + .02f, Palette.Gold);
        }
    }
}
