/*
 * Models the shop's offer pictures out of simple shapes. All pairs a name with the method that
 * builds it, and AddTo registers them with the portraits, wrapping each in the same view angle.
 * Many shape methods set down a container, heap gems or coins from Treasures at its opening, and
 * stand loose pieces in front. At, Rolled, Pitched and Stretched give back a builder with its own
 * placement, so whatever is drawn from that result moves together.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Shop.Pictures;

/// <summary>The pictures of gem packs and bundles: still lifes that are painted when they are first shown.</summary>
static class OfferPictures
{
    /// <summary>Turns a shape's front nearly towards the camera, and tips it back for a lower view.</summary>
    const float Turn = .35f, Tip = -.22f;

    /// <summary>
    /// Both AddTo and Names read this table, so one entry is enough to register and list a picture.
    /// </summary>
    static readonly (string Name, Action<MeshBuilder> Shape)[] All =
    [
        ("gems-handful", Handful), ("gems-pouch", GemPouch), ("gems-bucket", GemBucket), ("gems-chest", GemChest),
        ("gems-cart", GemCart), ("gems-boat", GemBoat), ("bundle-presents", Presents), ("bundle-tools", Tools),
        ("bundle-fishing", Fishing), ("bundle-coins", Purse), ("bundle-runes", Runes), ("bundle-captain", Captain),
        ("bundle-picnic", Picnic), ("bundle-stars", Stars), ("fund-tree", GemTree),
    ];

    public static IEnumerable<string> Names => All.Select(picture => picture.Name);

    public static void AddTo(Portraits portraits)
    {
        // The turns add up to Turn, .6 + (.35 - .6) = .35, with the tip between them, so the model
        // is tipped about an axis turned by .6 and not about its own.
        foreach (var (name, shape) in All)
            portraits.AddIcon(name, b => shape(b.At(0, 0, 0, .6f).Pitched(Tip).At(0, 0, 0, Turn - .6f)));
    }

    static void Handful(MeshBuilder b)
    {
        // Gem lifts the middle by .45 of the size, here to .12 + .45 = .57; its point, pitched by
        // .3, reaches .58 × cos .3 = .55 down and so just clears the ground.
        b.Gem(0, .12f, -.1f, 1);
        b.Gem(-.55f, 0, .35f, .62f, .45f);
        b.Gem(.6f, 0, .25f, .7f, -.4f);
    }

    static void GemPouch(MeshBuilder b)
    {
        b.Pouch(Palette.Plum);
        // Heap builds on the origin, so At carries it to the pouch's mouth; the first piece tops
        // the mound at 1.02 + .26 + .2 × .46 = 1.37.
        b.At(0, 1.02f, 0).Heap(new(.42f, .26f, .4f), 6, .46f);
        b.Gem(.7f, 0, .5f, .48f, -.4f);
        b.Gem(-.55f, 0, .65f, .36f, .5f);
    }

    static void GemBucket(MeshBuilder b)
    {
        b.Bucket(Palette.Coral);
        b.At(0, .94f, 0).Heap(new(.56f, .36f, .54f), 12, .44f);
        b.Gem(.78f, 0, .45f, .5f, -.4f);
        b.Gem(-.6f, 0, .62f, .42f, .4f);
    }

    static void GemChest(MeshBuilder b)
    {
        b.Chest(Palette.Wood);
        b.At(0, .74f, .03f).Heap(new(.72f, .4f, .42f), 18, .42f);
        b.Gem(.7f, 0, .8f, .5f, -.4f);
        b.Gem(-.6f, 0, .8f, .38f, .4f);
    }

    static void GemCart(MeshBuilder b)
    {
        b.Cart();
        b.At(0, .9f, 0).Heap(new(.84f, .7f, .52f), 30, .44f);
        b.Gem(1.1f, 0, .6f, .44f, -.4f);
    }

    static void GemBoat(MeshBuilder b)
    {
        b.Boat();
        // Of 44 pieces the last lies at √(43/44) = .99 of the radius, so the mound is covered to
        // its edge.
        b.At(0, .64f, .08f).Heap(new(1.3f, .62f, .6f), 44, .46f);
    }

    static void Presents(MeshBuilder b)
    {
        b.At(.1f, 0, -.2f, -.3f, 1.15f).Present(Palette.Berry, Palette.Gold);
        b.At(-.75f, 0, .5f, .4f, .62f).Present(Palette.Teal, Palette.White);
        b.Coins(.95f, .45f, 5);
        b.Gem(.3f, 0, .85f, .58f, -.2f);
    }

    static void Tools(MeshBuilder b)
    {
        b.Toolbox();
        // Handle and head are drawn from one tilted builder, so the head stays on when the angle
        // changes.
        var hammer = b.At(-.3f, .5f, .2f).Rolled(.3f);
        hammer.Rod(default, new(0, 1, 0), .06f, Palette.WoodLight, 8);
        hammer.Box(0, .9f, 0, .56f, .26f, .24f, Palette.Slate);
        b.At(.3f, .5f, -.25f).Rolled(-.25f).Box(0, 0, 0, .3f, 1.1f, .06f, Palette.Thatch);
        b.At(.25f, .62f, .2f).Heap(new(.38f, .14f, .16f), 4, .36f);
        var helmet = b.At(.7f, 0, .85f);
        helmet.Turned(Palette.Gold, (0, .48f), (.05f, .46f), (.06f, .36f), (.22f, .33f), (.36f, .23f), (.43f, .08f));
        helmet.Box(0, .2f, 0, .12f, .27f, .66f, Palette.Flame, .03f);
        // The bricks stand at x -.75, -.55 and -.35; the middle one is raised by .17, just over a
        // brick's .16, and so rests across the other two.
        for (var i = 0; i < 3; i++) b.Box(-.75f + i * .2f, i % 2 * .17f, .8f, .37f, .16f, .22f, Palette.Brick);
    }

    static void Fishing(MeshBuilder b)
    {
        b.Bucket(Palette.RoofBlue);
        b.At(0, .94f, .1f).Heap(new(.5f, .1f, .42f), 6, .38f);
        Fish(b.At(-.2f, 1.3f, -.1f).Rolled(.4f), Palette.Carrot);
        Fish(b.At(.3f, 1.22f, -.2f, 0, .8f).Rolled(-.45f), Palette.Lemon);
        // Rod and line share the point (1, 2, -.2), and the float hangs at the line's end; move
        // them together.
        b.Rod(new(.75f, 0, -.1f), new(1, 2, -.2f), .035f, Palette.WoodLight, 8);
        b.Rod(new(1, 2, -.2f), new(1.12f, 1.1f, 0), .012f, Palette.White);
        b.Ball(1.12f, 1.05f, 0, .12f, Palette.Berry, 1, 12, 8);
        b.Gem(-.65f, 0, .62f, .48f, .4f);
    }

    /// <summary>Head up.</summary>
    static void Fish(MeshBuilder b, Rgb color)
    {
        b.Stretched(1, 1, .55f).Ball(0, 0, 0, .27f, color, 1.9f, 14, 10);
        b.Stretched(1, 1, .2f).Ball(-.24f, -.05f, 0, .16f, color.Shaded(.85f), 1.5f, 8, 6);
        b.Ball(-.03f, .27f, .11f, .07f, Palette.White, 1, 10, 6);
        // The pupil reaches z .16 + .038 = .198, past the white's .11 + .07 = .18, or it would be
        // hidden.
        b.Ball(-.03f, .28f, .16f, .038f, Palette.Ink);
    }

    static void Purse(MeshBuilder b)
    {
        b.Pouch(Palette.RoofGreen);
        // With coinEvery at 1 the remainder is 0 for each piece, so the heap is all coins.
        b.At(0, 1.02f, 0).Heap(new(.42f, .24f, .4f), 10, .42f, coinEvery: 1);
        b.Coins(.85f, .2f, 7);
        b.Coins(.6f, .65f, 3);
        b.Gem(-.6f, 0, .62f, .5f, .4f);
    }

    static void Runes(MeshBuilder b)
    {
        (float X, float Z, float Size, Rgb Glow)[] stones =
            [(0, -.25f, 1.25f, Palette.Lemon), (-.72f, .15f, .85f, Palette.Orchid), (.74f, .1f, .95f, Palette.Cabbage)];
        foreach (var (x, z, size, glow) in stones)
        {
            var stone = b.At(x, 0, z, 0, size).Rolled(-x * .2f);
            stone.Stretched(1, 1, .5f).Ball(0, .55f, 0, .45f, Palette.Slate.Mixed(Palette.Violet, .4f), 1.35f, 9, 6);
            // The stone reaches .45 × .5 = .225 forward, so .23 sets the sign just off its face.
            // It is taken from stone, not the stretched builder, and stays round.
            var sun = stone.At(0, .58f, .23f);
            sun.Ball(0, 0, 0, .1f, glow, 1, 10, 6);
            for (var ray = 0; ray < 8; ray++)
                sun.Rolled(ray * MathF.Tau / 8).Rod(new(0, .15f, 0), new(0, .26f, -.02f), .03f, glow);
        }
        b.Gem(-.15f, 0, .6f, .52f, .25f);
        b.Gem(.35f, 0, .7f, .38f, -.4f);
    }

    static void Captain(MeshBuilder b)
    {
        b.Chest(Palette.Wine);
        b.At(0, .74f, .03f).Heap(new(.72f, .45f, .42f), 24, .4f, coinEvery: 2);
        b.Coins(-.75f, .8f, 5);
        b.Coins(-.3f, .95f, 2);
        var helm = b.At(.85f, .5f, .68f).Pitched(-.2f);
        for (var i = 0; i < 8; i++)
        {
            var spoke = helm.Rolled(i * MathF.Tau / 8);
            spoke.Rod(default, new(0, .56f, 0), .04f, Palette.WoodLight, 6);
            // Eight sides meet at a half-length of .37 × tan 22.5° = .153; .17 lets them overlap
            // and close the rim.
            spoke.Rod(new(-.17f, .37f, 0), new(.17f, .37f, 0), .06f, Palette.Wood, 6);
        }
        helm.Ball(0, 0, .02f, .11f, Palette.Gold);
    }

    static void Picnic(MeshBuilder b)
    {
        b.Basket();
        b.At(.3f, .68f, .12f).Heap(new(.46f, .22f, .42f), 8, .4f, coinEvery: 3);
        b.At(-.45f, 1, -.15f).Rolled(.4f).Ball(0, 0, 0, .19f, Palette.Mango, 3, 12, 10);
        b.At(-.05f, .65f, -.35f).Turned(Palette.Jungle, (0, .16f), (.5f, .16f), (.64f, .06f), (.85f, .06f));
        b.Ball(-.4f, .82f, .35f, .22f, Palette.Berry, .92f, 14, 10);
        b.Ball(-.8f, .2f, .72f, .22f, Palette.Cabbage, .92f, 14, 10);
        b.Gem(.8f, 0, .65f, .46f, -.4f);
    }

    static void GemTree(MeshBuilder b)
    {
        b.Turned(Palette.RoofRed, (0, .36f), (.46f, .5f));
        b.Turned(Palette.Coral, (.42f, .57f), (.58f, .59f));
        b.Cone(0, .58f, 0, .48f, .3f, .04f, 16, Palette.SoilDark);
        // The trunk ends at .58 + .7 = 1.28, inside the crown, whose underside is at 1.75 - .66 ×
        // .9 = 1.16.
        b.Cone(0, .58f, 0, .13f, .08f, .7f, 10, Palette.Wood);
        b.Ball(0, 1.75f, -.1f, .66f, Palette.LeafLight, .9f, 14, 9);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            b.Ball(side * .56f, 1.42f, 0, .48f, Palette.Leaf, .9f, 14, 9);
            b.Gem(side * .6f, 1.15f, .55f, .46f, side * -.2f);
        }
        b.Gem(0, 1.65f, .62f, .54f);
        b.Gem(.72f, 0, .4f, .46f, -.4f);
        b.Coins(-.72f, .3f, 4);
    }

    static void Stars(MeshBuilder b)
    {
        b.At(0, 0, 0, -.3f, 1.1f).Present(Palette.Cobalt, Palette.Lemon);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            var rocket = b.At(side * .75f, 0, -.1f).Rolled(-side * .22f);
            rocket.Rod(default, new(0, 1, 0), .025f, Palette.WoodLight);
            // The body ends at .85 + .55 = 1.4, where the nose cone starts; change them together.
            rocket.Cone(0, .85f, 0, .15f, .15f, .55f, 12, side < 0 ? Palette.Orchid : Palette.White);
            rocket.Cone(0, 1.4f, 0, .22f, 0, .34f, 12, side < 0 ? Palette.Gold : Palette.Berry);
        }
        b.Gem(.55f, 0, .8f, .52f, -.3f);
        b.Coins(-.6f, .75f, 3);
    }
}
