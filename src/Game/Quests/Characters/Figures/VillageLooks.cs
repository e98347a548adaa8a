/*
 * Gives the looks of four more characters: plain colours, and actions that draw hair, clothes and
 * the held thing into the builder they receive. Figure chooses the moment and the origin, so
 * heights in Clothes count from the feet, but those in Head and Holds from the middle of the head
 * or hand. Many details rely on small differences in size or depth to stay visible on top of each
 * other.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Quests.Characters.Figures;

/// <summary>Those who stay on land.</summary>
static class VillageLooks
{
    /// <summary>A silver bun with a pencil in it, and her list.</summary>
    public static readonly FigureLook Odile = new()
    {
        Color = 0x4C86D6, Skin = 0xF7CBA6, Eyes = 0x4F8FC4, Brows = 0x8C8794, Top = 0x3F68B0, Legs = 0x2E3F66,
        HasLashes = true,
        Head = b =>
        {
            Rgb hair = 0xDDDCE6;
            // The hair parts at angle -.25, off the middle, where it reaches down just .72. From
            // there it falls to both sides, to about 1.16 towards +x and .94 towards -x.
            Skull.Cover(b, hair, .72f, 1.6f, 2.3f, 1.1f, angle => .42f * MathF.Abs(angle + .25f));
            b.Ball(0, .56f, -.06f, .21f, hair, .92f, 10, 7);
            b.Cone(0, .4f, -.06f, .19f, .17f, .06f, 10, 0x3F68B0);
            // Runs right through the bun, so that both ends stick out. The ball that follows
            // continues the same line.
            b.Rod(new(-.3f, .52f, .03f), new(.33f, .7f, .03f), .022f, 0xFFC53D);
            b.Ball(.34f, .703f, .03f, .03f, 0xF2808A);
            foreach (var side in Parts.Sides)
            {
                b.Tuft(side * .44f, .08f, .08f, .11f, .15f, side * .25f, hair);
                b.Ball(side * .475f, -.19f, .04f, .036f, Garments.Linen, 1, 8, 5);
            }
        },
        Clothes = b =>
        {
            b.Scarf(Garments.Linen);
            foreach (var side in Parts.Sides)
            {
                b.Tuft(side * .055f, .68f, .21f, .035f, .07f, side * .7f, 0xE0524A);
                foreach (var y in (float[])[.38f, .48f, .58f]) b.Button(side * .085f, y, Garments.Gold);
            }
        },
        Holds = b =>
        {
            b.Box(.03f, -.04f, .08f, .23f, .3f, .02f, Garments.Leather);
            // Every layer of the list has its front a little further out: board .09, paper .1,
            // writing .104, clip .11. Equal depths would make the faces fight.
            b.Box(.03f, -.02f, .095f, .19f, .25f, .01f, Garments.Linen);
            b.Box(.03f, .22f, .1f, .09f, .05f, .02f, Garments.Gold);
            foreach (var y in (float[])[.04f, .1f, .16f]) b.Box(.03f, y, .102f, .13f, .014f, .004f, 0x8793A8);
        },
    };

    /// <summary>An orange helmet and a round beard.</summary>
    public static readonly FigureLook Bram = new()
    {
        Color = 0xF58A30, Skin = 0xF0B88C, Eyes = 0x8A5A30, Brows = 0x74401F, Top = 0xFFF1D6, Legs = 0xE67A26,
        BrowWidth = .023f,
        Head = b =>
        {
            Rgb hair = 0x8E5229, helmet = 0xFF9A2E;
            Skull.Cover(b, hair, .7f, 1.6f, 2.2f, 1.05f);
            Skull.Beard(b, hair, .115f);
            var hat = b.At(0, .24f, -.03f).Pitched(-.14f);
            hat.Ball(0, .03f, 0, .41f, helmet, .88f, 14, 8);
            // The brim is a ball flattened to .09, wider than the dome.
            hat.Ball(0, 0, .02f, .54f, helmet.Shaded(.94f), .09f, 14, 4);
            // Squeezed to a fifth of its width, this ball becomes a ridge. Its top is at .05 + .43
            // * .9 = .437, above the dome's .391.
            hat.Stretched(.2f, 1, 1).Ball(0, .05f, 0, .43f, helmet.Mixed(Rgb.White, .3f), .9f, 10, 8);
        },
        Clothes = b =>
        {
            Rgb overalls = 0xF58A30;
            b.Bib(-.24f, .24f, .3f, .45f, overalls);
            // Starts .01 below the upper edge of the wide piece, so no shirt shows between them.
            b.Bib(-.14f, .14f, .44f, .62f, overalls);
            b.Belt(.37f, .05f, Garments.Leather);
            foreach (var side in Parts.Sides)
            {
                // The .03 is not multiplied by side, so left stays smaller than right on both
                // straps. Swapped ends would turn the cloth's faces the other way.
                b.Bib(side * .105f - .03f, side * .105f + .03f, .62f, .73f, overalls);
                b.Button(side * .1f, .6f, Garments.Gold);
            }
        },
        Holds = b =>
        {
            var hammer = b.Rolled(-.5f);
            // The handle runs through the hand and ends .04 inside the hammer's head.
            hammer.Cone(0, -.1f, .06f, .024f, .024f, .34f, 6, 0xD9A566);
            hammer.Box(0, .2f, .06f, .19f, .09f, .09f, 0x8793A8);
        },
    };

    /// <summary>A red headscarf with a great bow.</summary>
    public static readonly FigureLook Pim = new()
    {
        Color = 0xE8524A, Skin = 0xFAD2B0, Eyes = 0x5C9E4A, Brows = 0xB95A24, Top = 0xE8524A, Legs = 0xFFF1D6,
        HasLashes = true, HasFreckles = true,
        Head = b =>
        {
            Rgb hair = 0xEE8538, scarf = 0xE8453F;
            Skull.Cover(b, hair, .95f, 1.7f, 2.3f, 1.06f);
            // Larger than the hair, so it lies on top, and tipped back, which bares more of the
            // fringe.
            Skull.Cover(b.Pitched(-.2f), scarf, .92f, 1.3f, 1.8f, 1.16f);
            b.Ball(.06f, .49f, .16f, .07f, scarf.Shaded(.9f), 1, 8, 5);
            foreach (var side in Parts.Sides)
            {
                // The loops lean away from the knot on either side. The extra -.1 and the .02 in
                // height tilt the bow as a whole, lower towards +x.
                b.Tuft(.06f + side * .16f, .58f - side * .02f, .14f, .095f, .17f, -side * .95f - .1f, scarf);
                b.Ball(side * .47f, -.2f, -.06f, .13f, hair, 1, 8, 6);
                b.Ball(side * .42f, .12f, .16f, .095f, hair, 1, 8, 6);
                b.Ball(side * .09f, .3f, .29f, .085f, hair, .85f, 8, 6);
                // The centres of these dots lie almost on the scarf's surface, so about half of
                // each ball shows.
                b.Ball(side * .25f, .385f, .17f, .04f, Garments.Linen, 1, 8, 5);
                b.Ball(side * .42f, .28f, .1f, .04f, Garments.Linen, 1, 8, 5);
            }
        },
        Clothes = b =>
        {
            b.Bib(-.15f, .15f, .3f, .68f, Garments.Linen);
            b.Belt(.46f, .04f, 0x5FA777);
            // Deep enough to stand out from the apron, whose front is at about .256 at the
            // pocket's lower edge; the pocket reaches .265.
            b.Box(0, .33f, .255f, .13f, .09f, .02f, 0x5FA777);
            foreach (var side in Parts.Sides) b.Button(side * .11f, .65f, 0x5FA777);
        },
        Holds = b =>
        {
            b.Ball(.05f, .09f, .08f, .095f, 0x9BD04A, .95f, 9, 6);
            b.Tuft(.09f, .2f, .08f, .022f, .05f, -.8f, 0x3E8E5A);
        },
    };

    /// <summary>A cloud of hair and round spectacles.</summary>
    public static readonly FigureLook Isaura = new()
    {
        Color = 0x9A6BDB, Skin = 0xB97E57, Eyes = 0x7A4A28, Brows = 0x2F2029, Top = 0x8E62D0, Legs = 0x54408A,
        Lips = 0x4F141C, HasLashes = true,
        Head = b =>
        {
            Rgb hair = 0x4A3447;
            Skull.Cover(b, hair, .88f, 1.55f, 2.3f, 1.08f);
            // Nine balls fan out from the top of the head, .44 radians apart, to a little beyond
            // level on both sides. They overlap, so neighbours differ in shade to keep the curls
            // apart. The five nearest the top get a smaller, lighter ball in front.
            for (var i = -4; i <= 4; i++)
            {
                var (x, y) = MathF.SinCos(i * .44f);
                b.Ball(x * .44f, .08f + y * .43f, -.1f, .185f, hair.Shaded(i % 2 == 0 ? 1 : 1.14f), 1, 9, 6);
                if (Math.Abs(i) < 3) b.Ball(x * .4f, .06f + y * .33f, .16f, .125f, hair.Shaded(1.2f), 1, 8, 6);
            }

            b.Tuft(.42f, .45f, .2f, .045f, .19f, -.6f, 0xC9A0F8);
            // The bridge spans x from -.05 to .05, which about closes the gap between the two
            // rims.
            b.Rod(new(-.05f, .01f, .44f), new(.05f, .01f, .44f), .011f, Garments.Gold);
            foreach (var side in Parts.Sides)
            {
                // The rims share the eyes' height and nearly their x, .185 to .18. At .415 they
                // clear the uppermost layer of the eye, about .409 deep there, and the turn
                // follows the curve of the face.
                b.At(side * .185f, -.01f, .415f, side * .25f).Hoop(.132f, .012f, Garments.Gold);
                b.At(side * .48f, -.22f, .04f).Hoop(.05f, .011f, Garments.Gold);
            }
        },
        Clothes = b =>
        {
            b.Bib(-.07f, .07f, .3f, .73f, Garments.Linen);
            b.Scarf(0xFFC94F);
            b.Belt(.4f, .045f, 0x54408A);
            b.Button(0, .6f, 0x45C4BA);
        },
        Holds = b =>
        {
            var book = b.At(.03f, -.04f, .09f, -.35f).Rolled(-.15f);
            book.Box(0, 0, 0, .21f, .27f, .07f, 0x3FA79C);
            // The pages are thinner than the cover, .045 to .07, so they show only where they
            // stick out by .007, at the top and at one side.
            book.Box(.012f, .012f, 0, .2f, .265f, .045f, Garments.Linen);
            book.Ball(0, .15f, .03f, .04f, Garments.Gold);
        },
    };
}
