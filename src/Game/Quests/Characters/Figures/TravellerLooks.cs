/*
 * Describes four characters as colours plus three drawing actions, which Figure runs when it
 * builds their parts. Each action has its own origin: the middle of the head, the ground between
 * the feet, or the middle of the holding hand. The actions may run more than once, for pictures
 * and for the island, so they keep no state.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.Characters.Figures;

/// <summary>Those who come and go.</summary>
static class TravellerLooks
{
    /// <summary>Yellow oilskins and a long white beard.</summary>
    public static readonly FigureLook Wren = new()
    {
        Color = 0xEDB325, Skin = 0xE9AC84, Eyes = 0x5B97A8, Brows = 0xFFFFFF, Top = 0xF7C531, Legs = 0x3E6B5A,
        BrowWidth = .03f,
        Head = b =>
        {
            Rgb hair = 0xF6F4F0, oilskin = 0xFFD23D;
            // The angles count from the crown, and a quarter turn, 1.57, is level with the middle
            // of the head. So 1.65 ends just below that at the sides and 2.2 well down the neck.
            Skull.Cover(b, hair, .7f, 1.65f, 2.2f, 1.06f);
            Skull.Beard(b, hair, .14f);
            // Lengthens the beard over the chest, down to .52 + .14 = .66 below the middle of the
            // head.
            b.Tuft(0, -.52f, .24f, .11f, .14f, 0, hair);
            foreach (var side in Parts.Sides) b.Tuft(side * .11f, -.155f, .385f, .04f, .11f, side * 1.35f, hair);

            var hat = b.At(0, .17f, -.05f).Pitched(-.3f);
            hat.Cone(0, 0, 0, .64f, .4f, .15f, 14, oilskin);
            // A ball flattened to .04 of its height, which fills the brim from below.
            hat.Ball(0, 0, 0, .64f, oilskin.Shaded(.9f), .04f, 14, 4);
            hat.Ball(0, .16f, 0, .385f, oilskin, .85f, 14, 8);
            // Its lower edge is .02 wider than the crown, or the band would vanish inside it.
            hat.Cone(0, .15f, 0, .405f, .385f, .06f, 14, 0x3E6B5A);
            hat.Tuft(.27f, .3f, .29f, .035f, .1f, -.6f, 0xE8524A);
        },
        Clothes = b =>
        {
            b.Scarf(0x3E6B5A);
            // Buttons only low down: the beard hangs to a height of about 1.22 - .66 = .56 and
            // would hide higher ones.
            foreach (var y in (float[])[.36f, .46f]) b.Button(0, y, Garments.Leather);
        },
        Holds = b =>
        {
            Rgb scales = 0x6FB7DE;
            b.Tuft(.05f, -.16f, .07f, .062f, .13f, .1f, scales);
            b.Ball(.07f, -.22f, .125f, .013f, 0x33201C);
            // The two fins spread upwards from the hand and the eye sits near the lower end, so
            // the fish hangs by its tail.
            foreach (var side in Parts.Sides) b.Tuft(.04f + side * .035f, .01f, .08f, .025f, .06f, -side * .6f, scales);
        },
    };

    /// <summary>A green cap, always askew, and the mail.</summary>
    public static readonly FigureLook Kiko = new()
    {
        Color = 0x57B657, Skin = 0xF3C79A, Eyes = 0x6B4228, Brows = 0x2B2A38, Top = 0x4FAE58, Legs = 0x2F6B46,
        HasLashes = true,
        Head = b =>
        {
            Rgb hair = 0x363548;
            // Cover has 24 columns, one every 15 degrees, and the cosine changes sign from each to
            // the next. The fringe so alternates between .98 + .09 and .98 - .09 and comes out as
            // zigzag points. Another factor than 12 would lose that pattern.
            Skull.Cover(b, hair, .98f, 1.75f, 2.3f, 1.08f, angle => .09f * MathF.Cos(angle * 12));
            foreach (var side in Parts.Sides)
            {
                b.Ball(side * .47f, -.18f, -.08f, .06f, 0xFFC94F);
                b.Tuft(side * .57f, -.24f, -.09f, .085f, .14f, side * .9f, hair);
            }

            b.At(-.06f, .31f, -.01f, scale: .86f).Rolled(.2f).Pitched(-.14f).PeakedCap(0x57B657, 0xFFC94F, 0x2F7B46);
        },
        Clothes = b =>
        {
            b.Scarf(Garments.Linen);
            // The strap bends at the middle of the chest. A single straight rod would be about
            // .175 deep there, inside the torso's .214.
            b.Rod(Garments.Chest(.15f, .73f), Garments.Chest(0, .57f, .012f), .024f, Garments.Leather);
            b.Rod(Garments.Chest(0, .57f, .012f), Garments.Chest(-.16f, .4f), .024f, Garments.Leather);
            var bag = b.At(-.15f, .25f, .24f, -.4f);
            bag.Box(0, 0, 0, .24f, .18f, .09f, 0xB57B4A);
            // The flap is .01 wider than the bag and stands .01 out at the front and the top, so
            // their faces don't coincide.
            bag.Box(0, .1f, .005f, .25f, .09f, .1f, Garments.Leather);
            bag.Ball(0, .1f, .055f, .024f, Garments.Gold);
        },
        Holds = b =>
        {
            var letter = b.At(.06f, 0, .085f).Rolled(.3f);
            letter.Box(0, 0, 0, .26f, .18f, .015f, Garments.Linen);
            letter.Tri(new(-.13f, .18f, .01f), new(0, .07f, .01f), new(.13f, .18f, .01f), 0xEADBC0);
            letter.Ball(0, .08f, .005f, .028f, 0xE8524A);
        },
    };

    /// <summary>A white cap and a curled moustache.</summary>
    public static readonly FigureLook Teo = new()
    {
        Color = 0x2FB0AC, Skin = 0xD89A68, Eyes = 0x7A4A28, Brows = 0x33262A, Top = 0x269C9C, Legs = 0xFFFBF0,
        BrowWidth = .021f,
        Head = b =>
        {
            Rgb hair = 0x41302F;
            Skull.Cover(b, hair, .85f, 1.62f, 2.2f, 1.06f);
            foreach (var side in Parts.Sides)
            {
                b.Tuft(side * .085f, -.158f, .39f, .034f, .09f, side * 1.4f, hair);
                // These short tufts lean outwards at the top, against the long ones, and so turn
                // the moustache's ends up.
                b.Tuft(side * .178f, -.148f, .375f, .02f, .042f, -side * .7f, hair);
            }

            b.At(0, .27f, -.02f).Rolled(-.06f).Pitched(-.14f).PeakedCap(Garments.Linen, 0x269C9C, 0x27354F);
        },
        Clothes = b =>
        {
            // Eight stripes of .05 from .33 to .73, dark ones first. The scarf, drawn next, covers
            // the upper edge.
            for (var i = 0; i < 8; i++)
                b.Bib(-.085f, .085f, .33f + i * .05f, .38f + i * .05f, i % 2 == 0 ? 0x27354F : Garments.Linen);
            b.Scarf(0x1E8084);
            foreach (var side in Parts.Sides)
                foreach (var y in (float[])[.4f, .51f, .62f])
                    b.Button(side * .125f, y, Garments.Gold);
        },
        Holds = b =>
        {
            var spyglass = b.At(0, 0, .07f).Rolled(-.55f);
            // Each tube is wider than the one before and starts .01 before that one ends, which
            // leaves no gap.
            spyglass.Cone(0, -.1f, 0, .03f, .036f, .16f, 8, Garments.Gold);
            spyglass.Cone(0, .05f, 0, .046f, .054f, .16f, 8, Garments.Leather);
            spyglass.Cone(0, .2f, 0, .062f, .062f, .04f, 8, Garments.Gold);
        },
    };

    /// <summary>Goggles and a pink scarf that is always in the wind.</summary>
    public static readonly FigureLook Juno = new()
    {
        Color = 0xF573A6, Skin = 0xE7AE82, Eyes = 0x3FA79C, Brows = 0x9A6428, Top = 0xB57443, Legs = 0xEAD7B0,
        HasLashes = true,
        Head = b =>
        {
            Rgb hair = 0xFFD666, cap = 0x9C6238;
            // The fringe keeps the sign of the angle, so it is swept: about 1.06 long towards +x,
            // but .9 towards -x.
            Skull.Cover(b, hair, .98f, 1.6f, 2.2f, 1.05f, angle => .1f * angle);
            // The cap must be larger than the hair, 1.12 to 1.05, and end higher, so that hair
            // shows below its edge.
            Skull.Cover(b, cap, .85f, 1.35f, 2, 1.12f);
            foreach (var side in Parts.Sides)
            {
                b.Tuft(side * .49f, -.05f, .03f, .1f, .2f, side * .08f, cap);
                b.Tuft(side * .43f, -.29f, -.03f, .085f, .14f, side * .7f, hair);
                var lens = b.At(side * .155f, .36f, .3f, side * .25f).Pitched(-.5f);
                lens.Hoop(.118f, .03f, Garments.Gold);
                lens.Stretched(1, 1, .35f).Ball(0, 0, 0, .118f, 0x9FE3F5, 1, 10, 6);
                lens.Ball(-.04f, .04f, .03f, .022f, Rgb.White);
            }
        },
        Clothes = b =>
        {
            Rgb scarf = 0xFF7FB0;
            b.Bib(-.03f, .03f, .3f, .7f, Garments.Linen);
            b.Belt(.28f, .06f, Garments.Linen);
            // Scaling also moves the scarf up, from .775 to .899; the -.14 brings it back to .759,
            // around the neck.
            b.At(0, -.14f, 0, scale: 1.16f).Scarf(scarf);
            b.Tuft(.1f, .61f, .22f, .055f, .13f, .15f, scarf);
            // Almost a quarter turn, so this end of the scarf stands out sideways, from about x =
            // .2 to .62.
            b.Tuft(.41f, .77f, -.12f, .055f, .21f, -1.45f, scarf);
        },
        Holds = b =>
        {
            b.Cone(.04f, .04f, .08f, .055f, .08f, .08f, 8, 0xE2B070);
            b.Ball(.04f, .14f, .08f, .088f, 0xFFE6EE, .7f, 8, 5);
            b.Ball(.04f, .215f, .08f, .026f, 0xE04848);
        },
    };
}
