using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>
/// Everything that stands, grows, swims or walks on the island, by key. A model stands on y = 0 around its own middle
/// and shows its front to +z. A building keeps within 3 × 3 tiles; its levels are called "cottage/1", "cottage/2" …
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
        Decorations.AddTo(models);
        Trees.AddTo(models);
        People.AddTo(models);
        Sites.AddTo(models);
    }

    internal static void AddLevels(this ModelLibrary models, string key, int levels, Action<MeshBuilder, int> shape)
    {
        for (var level = 1; level <= levels; level++)
        {
            var built = level;
            models.Add($"{key}/{level}", b => shape(b, built));
        }
    }
}
