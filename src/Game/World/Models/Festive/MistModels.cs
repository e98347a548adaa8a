using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models.Festive;

/// <summary>The buildings of Mist Isle: crooked hats, lilac stone, and things that glow.</summary>
static class MistModels
{
    const float Side = MathF.PI / 2;

    public static void AddTo(ModelLibrary models)
    {
        models.AddLevels("mist-hut", 2, MistHut);
        models.AddGrowing("glowcap-bed", GlowcapBed);
        models.Add("dew-well", DewWell);
        models.Add("mist-cauldron", Cauldron);
        models.AddGrowing("crystal-garden", CrystalGarden);
        models.Add("wand-tower", WandTower);
        models.Add("wisp-lamp", WispLamp);
    }

    static void MistHut(MeshBuilder b, int level)
    {
        RoundHouse(b.At(-.15f, 0, -.15f), 1.15f, Palette.Violet);
        Glowcap(b.At(-1.1f, 0, 1, 0, .9f), Palette.Orchid);
        if (level > 1) RoundHouse(b.At(.92f, 0, .8f, .5f, .55f), 1.1f, Palette.Teal);
        else Glowcap(b.At(1, 0, .9f, 0, 1.3f), Palette.Crystal);
    }

    static void RoundHouse(MeshBuilder b, float height, Rgb hat)
    {
        b.Cone(0, 0, 0, .95f, .92f, .2f, 10, Palette.Slate);
        b.Cone(0, .2f, 0, .86f, .82f, height, 10, Palette.LilacSand.Mixed(Palette.White, .5f));
        Parts.Door(b.At(0, .2f, .81f), hat);
        Parts.Window(b.At(0, 0, 0, 1.26f).At(0, .6f, .81f), hat, flowers: false);
        var roof = b.At(0, height + .2f, 0);
        roof.Cone(0, 0, 0, 1.18f, .7f, .25f, 10, hat);
        roof.Cone(0, .25f, 0, .71f, .62f, .14f, 10, Palette.Gold);
        roof.Cone(0, .39f, 0, .62f, .28f, .7f, 10, hat);
        roof.At(0, 1.02f, 0).Rolled(.45f).Cone(0, 0, 0, .29f, 0, .65f, 10, hat);
    }

    static void Glowcap(MeshBuilder b, Rgb cap)
    {
        b.Cone(0, 0, 0, .09f, .06f, .36f, 6, Palette.Pearl);
        b.Ball(0, .4f, 0, .27f, cap, .55f, 8, 4);
        for (var i = 0; i < 3; i++) b.Around(i, 3).Ball(.14f, .51f, 0, .045f, Palette.White, .6f, 5, 3);
    }

    static void Bed(MeshBuilder b, Rgb soil)
    {
        b.Cone(0, 0, 0, 1.36f, 1.3f, .1f, 12, soil);
        for (var i = 0; i < 14; i++) b.Around(i, 14).Ball(1.28f, .08f, 0, .17f, Palette.Slate, .8f, 5, 3);
    }

    static void GlowcapBed(MeshBuilder b, float growth)
    {
        Bed(b, Palette.SoilDark.Mixed(Palette.Plum, .3f));
        b.Cone(0, .1f, 0, .3f, .25f, .3f, 7, Palette.WoodDark);
        if (growth == 0) return;
        Glowcap(b.At(0, .4f, 0, 0, growth * 1.9f), Palette.Orchid);
        for (var i = 0; i < 7; i++)
            Glowcap(b.Around(i, 7).At(.8f, .1f, 0, 0, growth * (1 + i % 3 * .15f)),
                i % 2 == 0 ? Palette.Crystal : Palette.Violet);
    }

    static void CrystalGarden(MeshBuilder b, float growth)
    {
        Bed(b, Palette.LilacSand);
        b.Ball(0, .1f, 0, .5f, Palette.Slate, .6f, 6, 3);
        Wild.Crystals(b.At(0, .3f, 0, 0, .3f + growth));
        for (var i = 0; i < 5 && growth > 0; i++) Wild.Crystals(b.Around(i, 5).At(.85f, .15f, 0, i, growth * .55f));
    }

    static void DewWell(MeshBuilder b)
    {
        b.Cone(0, 0, 0, 1.3f, 1.26f, .08f, 12, Palette.LilacSand);
        b.Cone(0, .08f, 0, .85f, .8f, .55f, 10, Palette.Slate);
        b.Cone(0, .6f, 0, .66f, .66f, .05f, 10, Palette.Crystal);
        foreach (var side in Parts.Sides) b.Box(side * .74f, .6f, 0, .12f, 1.1f, .12f, Palette.WoodDark);
        Roofs.Gable(b.At(0, 1.7f, 0), 1.6f, .6f, 1, Palette.Teal, Palette.Wood);
        b.At(0, 1.7f, 0).Swinging(.2f, 2, bucket =>
        {
            bucket.Box(0, -.5f, 0, .03f, .5f, .03f, Palette.White);
            bucket.Cone(0, -.78f, 0, .14f, .19f, .28f, 7, Palette.WoodLight);
        });
        b.Ball(0, 2.55f, 0, .2f, Palette.Pearl);
        Glowcap(b.At(1, .08f, .75f, 0, .8f), Palette.Orchid);
        Parts.Barrel(b.At(-.95f, .08f, .8f));
    }

    static void Cauldron(MeshBuilder b)
    {
        RoundHouse(b.At(-.55f, 0, -.6f, .3f, .75f), 1.2f, Palette.Orchid);
        var pot = b.At(.6f, 0, .6f);
        for (var i = 0; i < 6; i++) pot.Around(i, 6).Cone(.42f, 0, 0, .14f, 0, .35f, 5, Palette.Flame);
        pot.Ball(0, .65f, 0, .62f, Palette.Navy.Mixed(Palette.Slate, .3f), .8f, 10, 6);
        pot.Cone(0, 1, 0, .5f, .54f, .13f, 10, Palette.Slate);
        pot.Cone(0, 1.12f, 0, .45f, .45f, .03f, 10, Palette.Cabbage);
        pot.At(0, 1.1f, 0).Turning(1.5f, spoon => spoon.Rod(default, new(.35f, .75f, 0), .04f, Palette.WoodLight));
        Parts.Smoke(pot.At(0, 1.25f, 0));
        Parts.Crate(b.At(-.9f, 0, .95f, .3f), Palette.Orchid);
    }

    static void WandTower(MeshBuilder b)
    {
        RoundHouse(b.At(0, 0, -.1f), 2.1f, Palette.Cobalt);
        b.Cone(0, 1.3f, -.1f, .9f, .9f, .09f, 10, Palette.Gold);
        Parts.Window(b.At(0, 1.55f, .7f), Palette.Cobalt, flowers: false);
        Parts.Window(b.At(.8f, 1.55f, -.1f, Side), Palette.Cobalt, flowers: false);
        b.At(0, 3, -.1f).Turning(.9f, stars =>
        {
            for (var i = 0; i < 3; i++)
                StarlightModels.Star(stars.Around(i, 3).At(0, i * .15f, 1.1f), .18f, Palette.Gold);
        });
        Wild.Crystals(b.At(1.05f, 0, 1, 0, .6f));
    }

    static void WispLamp(MeshBuilder b)
    {
        b.Cone(0, 0, 0, .3f, .22f, .18f, 6, Palette.Slate);
        b.Rod(new(0, .1f, 0), new(-.12f, 1.1f, 0), .05f, Palette.WoodDark);
        b.Rod(new(-.12f, 1.1f, 0), new(.22f, 1.45f, 0), .04f, Palette.WoodDark);
        b.Cone(.22f, 1.27f, 0, .18f, 0, .17f, 6, Palette.Violet);
        b.Ball(.22f, 1.16f, 0, .14f, Palette.Crystal.Shaded(1.15f));
        Glowcap(b.At(.22f, 0, .25f, 0, .5f), Palette.Orchid);
    }
}
