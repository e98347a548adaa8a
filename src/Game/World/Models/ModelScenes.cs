using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.World.Models;

/// <summary>Gallery scenes that show each island's buildings, the crops as they grow, and the goods.</summary>
static class ModelScenes
{
    const float Width = 1600, Height = 760;

    public static void AddTo(GameSetup game)
    {
        DesignData Design() => game.Get<IBalancingDataService>().Current;

        foreach (var island in (string[])["home", "parrotKey", "lanternIsle"])
        {
            game.Scene($"models/{island}/production", () => Models(Views(Design(), island, produces: true)));
            game.Scene($"models/{island}/village", () => Models(Views(Design(), island, produces: false)));
        }
        game.Scene("models/events", () => Models(Design().Buildings
            .Where(building => building.RelatedEvent is not null).Select(building => building.View)
            .Append("skin/observatory/3")));
        game.Scene("models/growth", () => Models(Growth(Design(), game.Get<ModelLibrary>())));
        game.Scene("models/goods", () => Sheet(
            [
                .. Design().Resources.Where(
                    good => good.InventoryGroup == InventoryGroupType.Goods || good.RelatedEvent is not null),
            ],
            (good, size) => new IconView(good.Icon, size * .85f)));
        game.Scene("models/building icons", () => Sheet(
            [.. Design().BuildingGroups], (group, size) => new IconView(group.Icon, size * .85f)));
    }

    static IEnumerable<string> Views(DesignData design, string island, bool produces) =>
        from building in design.Buildings
        where building.IslandTypeId == design.BuildingGrounds[island].Id
        where design.BuildingGroups[building.BuildingGroupId].Category == BuildingCategory.Production == produces
        select building.View;

    static IEnumerable<string> Growth(DesignData design, ModelLibrary models) =>
        from building in design.Buildings
        let stages = GrowthStages.Of(models, building.View)
        where building.BuildingLevel == 1 && stages.Length > 1
        from growth in (float[])[0, .2f, .7f, 1]
        select stages[GrowthStages.IndexAt(growth, stages.Length)];

    static UiNode Models(IEnumerable<string> keys) =>
        Sheet([.. keys], (key, size) => new ModelView(key) { Width = size, Height = size });

    /// <summary>Square cells, as large as they can be with all in sight.</summary>
    static UiNode Sheet<T>(IReadOnlyList<T> things, Func<T, float, UiNode> cell)
    {
        var columns = 1;
        while (MathF.Ceiling(things.Count / (float)columns) * Width / columns > Height) columns++;
        return new Grid
        {
            Width = Width, Columns = columns, Children = [.. things.Select(thing => cell(thing, Width / columns))],
        };
    }
}
