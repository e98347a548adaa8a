using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Effects;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Fishing.Casting;

static class CastingViews
{
    public const string Aim = "fishing/aim", RefusedAim = "fishing/aim-refused";

    public static void AddTo(GameSetup game)
    {
        game.View(FishingViews.FishingLineRendererReference, () => Line(new() { Width = .04f, Color = Palette.White }));
        game.View(FishingViews.FishingRangeLineRendererReference, () =>
            Line(new() { Width = .09f, Color = Palette.White, Material = new() { Opacity = .6f } }));
        game.View(FishingViews.FishingBobberReference, () => new FishingBobber());
        FishingBobber.AddModels(game);

        foreach (var (key, color) in ((string, Rgb)[])[(Aim, Palette.White), (RefusedAim, Palette.Berry)])
        {
            game.Model(key, b => Crosshair(b.At(0, .07f, 0), color));
            game.View(key, () => new ModelObject { Key = key, Still = false });
        }
    }

    static SceneObject Line(LineRenderer line) =>
        new() { Components = [line, new LineRendererComponentDataSetter(line)] };

    static void Crosshair(MeshBuilder b, Rgb color) => b.Turning(.8f, marker =>
    {
        WaterEffects.FlatRing(marker, .42f, .5f, color);
        for (var i = 0; i < 4; i++) marker.Around(i, 4).Box(.5f, 0, 0, .36f, .01f, .09f, color);
    });
}
