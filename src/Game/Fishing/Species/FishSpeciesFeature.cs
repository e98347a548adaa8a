/*
 * Registers a model and an icon for each entry of the three species tables, both drawn by the same
 * function, so a change to a shape shows in both. The shadows work the other way round:
 * FishShadows adds their models, and each icon looks its model up by key when it is painted. A
 * scene shows the icons of the fishables in the design options.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Species;

/// <summary>How everything looks that can be caught: a model of each, and an icon that is painted from it.</summary>
sealed class FishSpeciesFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var portraits = game.Get<Portraits>();
        foreach (var (name, shape) in HarbourFish.All.Concat(ReefFish.All).Concat(DeepSeaFish.All))
        {
            game.Model($"fish/{name}", shape);
            portraits.AddIcon($"fish-{name}", b => shape(FacingTheCamera(b).Rolled(-.3f)));
        }
        portraits.AddIcon("sea-silver", b => SilverCoin(FacingTheCamera(b).At(0, 0, 0, .3f)));
        game.Models(FishShadows.AddTo);
        foreach (var key in FishShadows.Keys)
            portraits.AddIcon(FishShadows.IconOf(key), b =>
                b.At(0, 0, 0, .6f).Pitched(.8f).At(0, 0, 0, -2).Add(game.Get<ModelLibrary>().Get(key)));
        game.Scene("models/fish", () => new Grid
        {
            Width = 1600, Columns = 8,
            Children = [.. game.Options.Design.Fishables.Select(fish => new IconView(fish.Icon, 186))],
        });
    }

    static MeshBuilder FacingTheCamera(MeshBuilder b) => b.At(0, 0, 0, .6f).Pitched(-.4f);

    static void SilverCoin(MeshBuilder b)
    {
        var silver = Palette.Ice.Mixed(Palette.Slate, .25f);
        b.Pitched().Cone(0, -.2f, 0, 1, 1, .2f, 32, silver.Shaded(.85f));
        b.Pitched().Cone(0, 0, 0, 1, .93f, .05f, 32, Palette.Fog);
        b.Pitched().Cone(0, .05f, 0, .8f, .8f, .01f, 32, silver);
        // At half size the fish is .075 thick to either side of z = .1, so it is partly sunk in
        // the coin's face and stands out as a relief.
        new FishShape(Palette.RoofBlue, Palette.RoofBlue) { Height = .5f, Width = .15f }
            .Build(b.At(-.1f, 0, .1f, 0, .5f));
    }
}
