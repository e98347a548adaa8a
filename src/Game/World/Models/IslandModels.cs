using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models.Eastern;
using Kestrel.Tidewood.Game.World.Models.Festive;
using Kestrel.Tidewood.Game.World.Models.Tropical;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>
/// Everything that stands, grows, swims or walks on the island, by key. A model stands on y = 0 around its own middle
/// and shows its front to +z. A building keeps within 3 × 3 tiles; its levels are called "cottage/1", "cottage/2" …
/// A workshop's moving parts and smoke run only while it works; what grows is added with <see cref="GrowthStages"/>.
/// </summary>
public static class IslandModels
{
    public static void AddTo(ModelLibrary models)
    {
        Houses.AddTo(models);
        Fields.AddTo(models);
        Animals.AddTo(models);
        Workshops.AddTo(models);
        Crafts.AddTo(models);
        Town.AddTo(models);
        Harbour.AddTo(models);
        HarbourSights.AddTo(models);
        Decorations.AddTo(models);
        HomeSkins.AddTo(models);
        WorkshopSkins.AddTo(models);
        Trees.AddTo(models);
        Landmarks.AddTo(models);
        LandSigns.AddTo(models);
        People.AddTo(models);
        ConstructionSites.AddTo(models);
        Products.AddTo(models);
        Chests.AddTo(models);

        Huts.AddTo(models);
        Plantations.AddTo(models);
        BeachWorkshops.AddTo(models);
        BeachTown.AddTo(models);
        BeachDecorations.AddTo(models);

        PaperHouses.AddTo(models);
        Terraces.AddTo(models);
        LanternWorkshops.AddTo(models);
        LanternTown.AddTo(models);
        GardenDecorations.AddTo(models);
        FairModels.AddTo(models);
        StarlightModels.AddTo(models);
        SeasonModels.AddTo(models);
        MistModels.AddTo(models);
    }

    /// <summary>The model on a round piece of meadow, for its portrait.</summary>
    public static Model OnMeadow(Model model) => Model.Build(b =>
    {
        var size = model.Bounds.Size;
        var radius = Math.Max(size.X, size.Z) * .66f;
        var ground = b.At(model.Bounds.Center.X, Math.Min(0, model.Bounds.Min.Y), model.Bounds.Center.Z);
        ground.Cone(0, -.16f * radius, 0, radius * .93f, radius * .98f, .13f * radius, 24, Palette.Soil);
        ground.Cone(0, -.035f * radius, 0, radius * 1.02f, radius, .035f * radius, 24, Palette.GrassLight);
        b.Add(model);
    });

    internal static void AddLevels(this ModelLibrary models, string key, int levels, Action<MeshBuilder, int> shape)
    {
        for (var level = 1; level <= levels; level++)
        {
            var built = level;
            models.Add($"{key}/{level}", b => shape(b, built));
        }
    }
}
