/*
 * Builds the market ship, both as a scene object and as a model. AddTo registers the two under one
 * key, by which the view's ModelObject names its model. Hull and Stall shape the model, while the
 * constructor adds what belongs to play: the collider and the fishing indicator.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>A broad barge with a striped awning over crates of fish.</summary>
sealed class MarketShipView : SceneObject
{
    const string Key = FishingViews.FishingMarketShipReference;
    const float DeckHeight = .4f, AwningHeight = 1.75f;
    const int Stripes = 7;

    MarketShipView()
    {
        Add(new ModelObject { Key = Key });
        // The box is 2.4 wide, 2.2 high and 4.8 long, and starts at height 0.
        Add(BoxCollider.Around(new(new(-1.2f, 0, -2.4f), new(1.2f, 2.2f, 2.4f)), IslandLayers.Interactable));
        Add(new FishingIndicatorSpawnDefinition("sea-silver", height: 2.8f));
    }

    public static void AddTo(GameSetup game)
    {
        game.View(Key, () => new MarketShipView());
        game.Model(Key, b =>
        {
            // Stretching along z turns the cones into a long hull.
            Hull(b.Stretched(1, 1, 2.1f));
            Stall(b.At(0, DeckHeight, 0));
        });
    }

    static void Hull(MeshBuilder b)
    {
        b.Cone(0, -.2f, 0, .95f, 1.2f, .5f, 10, Palette.RoofBlue);
        b.Cone(0, .3f, 0, 1.25f, 1.25f, .09f, 10, Palette.White);
        b.Cone(0, .3f, 0, 1.12f, 1.12f, .1f, 10, Palette.WoodLight);
    }

    static void Stall(MeshBuilder b)
    {
        foreach (var (x, z) in Shapes.Corners)
        {
            // The stall is built from the deck up, so DeckHeight comes off the awning's height:
            // the posts are 1.75 - .4 = 1.35 tall.
            b.Box(x * .75f, 0, z * 1.1f, .08f, AwningHeight - DeckHeight, .08f, Palette.WoodDark);
            Parts.Crate(b.At(x * .6f, 0, z * .45f), x == z ? Palette.Glass : Palette.Coral);
        }
        // Stripes / 2 is 3 in whole numbers, so the stripes lie from -3 to 3 steps around the
        // middle, with red at both ends. Depth and step are both .36, which leaves no gaps.
        for (var i = 0; i < Stripes; i++)
            b.At(0, AwningHeight - DeckHeight, (i - Stripes / 2) * .36f).Stretched(1, 1, .36f)
                .Box(0, 0, 0, 1.8f, .12f, 1, i % 2 == 0 ? Palette.RoofRed : Palette.White);
        Parts.Barrel(b.At(0, 0, -1.75f));
        Parts.Flag(b.At(0, 0, 1.9f), 2, Palette.Gold);
    }
}
