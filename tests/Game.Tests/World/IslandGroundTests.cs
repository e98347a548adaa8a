/*
 * Shows an island on a stage without a window and checks what changes as land is bought. Land
 * builds a map of owned expansions, IslandGround.Show turns it into scenery, and the tests add
 * expansions to the same map and show it again. One test compares region versions after
 * Scenery.Update, the other lets the stage run and measures how far boats are from the shore.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.World.Ground;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.Tests.World;

public sealed class IslandGroundTests : IDisposable
{
    readonly GameLoop loop = new();
    readonly Scenery scenery = new();
    readonly IslandGround ground = new();
    readonly Stage stage;

    /// <summary>
    /// The scenery and the models are registered before the ground joins the stage, so they are
    /// there when it does.
    /// </summary>
    public IslandGroundTests()
    {
        stage = new(loop);
        stage.Tools.Add(scenery);
        IslandModels.AddTo(stage.Tools.Add(new ModelLibrary()));
        stage.Root.Add(ground);
    }

    public void Dispose() => loop.Dispose();

    [Fact]
    public void Buying_an_expansion_leaves_most_of_the_island_alone()
    {
        var land = Land(3, 3, 3, 3);
        ground.Show(land);
        scenery.Update();
        var before = scenery.Regions.ToDictionary(region => region, region => region.Version);

        // The land covers columns 3 to 5, so this expansion adjoins its right side.
        land[(6, 3)] = ExpansionState.Owned;
        ground.Show(land);
        scenery.Update();

        // A region that was not there before is compared with version 0, so it counts as changed
        // if its own version is another.
        var changed = scenery.Regions.Count(region => region.Version != before.GetValueOrDefault(region));
        Assert.InRange(changed, 1, before.Count / 2);
    }

    [Fact]
    public void Boats_stay_off_the_land_while_the_island_grows()
    {
        var land = Land(3, 3, 2, 2);
        ground.Show(land);
        var boats = ground.All<ModelObject>().Where(model => model.Components.OfType<Boat>().Any()).ToList();
        Assert.NotEmpty(boats);

        for (var expansion = 0; expansion < 4; expansion++)
        {
            // 1200 frames of a twentieth of a second give the boats a minute to sail before each
            // check. The list is taken once, so the same boats are followed while the land grows
            // down column 5.
            for (var frame = 0; frame < 60 * 20; frame++) stage.Update(1 / 20f);
            Assert.All(boats, boat => Assert.True(DistanceToShore(boat) > 1, $"{boat.Key} is at {boat.Position}"));
            land[(5, 3 + expansion)] = ExpansionState.Owned;
            ground.Show(land);
        }
    }

    /// <summary>
    /// Fills a rectangle row by row: Land(3, 3, 2, 2) gives (3, 3), (4, 3), (3, 4) and (4, 4).
    /// </summary>
    static Dictionary<(int, int), ExpansionState> Land(int left, int top, int width, int height) =>
        Enumerable.Range(0, width * height)
            .ToDictionary(i => (left + i % width, top + i / width), _ => ExpansionState.Owned);

    /// <summary>
    /// Looks up the cell of a grid that is stored row after row; Corner.Y holds a world Z. The
    /// position must lie within the grid, as the index is not checked here: beyond the right side
    /// it would run into the next row.
    /// </summary>
    float DistanceToShore(ModelObject boat)
    {
        var shore = scenery.Sea!.Shore;
        var column = (int)((boat.Position.X - shore.Corner.X) / shore.Step);
        var row = (int)((boat.Position.Z - shore.Corner.Y) / shore.Step);
        return shore.Distances[row * shore.Width + column];
    }
}
