/*
 * Watches the people who walk about the island and checks where they stand. A position is cut down
 * to a one-by-one tile, which is then compared with the unlocked land and with the footprints of
 * buildings.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Strollers;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class StrollerTests : IDisposable
{
    readonly TestIsland island = new TestIsland().Enter();

    static BuildingGroundType Home => TestIsland.Design.BuildingGrounds["home"];

    /// <summary>
    /// Queried anew on each use, because people may come and go while time runs.
    /// </summary>
    Entity[] People => island.Get<Engine.Entities.World>().With<Stroller>().ToArray();

    public void Dispose() => island.Dispose();

    [Fact]
    public void People_walk_about_but_not_through_buildings()
    {
        var before = People.ToDictionary(person => person, PlaceOf);
        Assert.NotEmpty(before);
        for (var minute = 0; minute < 3; minute++)
        {
            island.Player.RunFor(60);
            Assert.All(People, person => Assert.True(IsWalkable(TileOf(person))));
        }
        // One person who moved is enough, and someone who was not there at the start counts as
        // well.
        Assert.Contains(People, person => !before.TryGetValue(person, out var place) || place != PlaceOf(person));
    }

    [Fact]
    public void They_step_aside_for_a_building()
    {
        // Waits for somebody on a tile without a building, since the flower bed can only be built
        // on free ground.
        island.Player.Until(() => People.Any(person => StandingOn(TileOf(person)) is null), limit: 300);
        var tile = TileOf(People.First(person => StandingOn(TileOf(person)) is null));
        var bed = TestIsland.Design.Buildings["flower-bed-1"];
        Assert.True(island.Finish(
            island.Get<IBuildingService>().ConstructBuildingAsync(bed, Home, new(tile.X, tile.Y))));
        // The person has to leave the tile of the new bed within a limit of 3, and nobody else may
        // stand there either.
        island.Player.Until(() => People.All(person => TileOf(person) != tile), limit: 3);
    }

    static Vector3 PlaceOf(Entity person) => person.Get<WorldPosition>().Value;

    /// <summary>
    /// The casts drop the fraction, so someone at X 28.7 and Z 49.2 is on tile 28, 49.
    /// </summary>
    static Footprint TileOf(Entity person) => new((int)PlaceOf(person).X, (int)PlaceOf(person).Z, 1, 1);

    /// <summary>Free land of the player's own, a path, or the garden of a home.</summary>
    bool IsWalkable(Footprint tile) =>
        Home.Layout.AreTilesFree(tile, island.Get<IBuildingGroundService>()[Home.Id].Current.Unlocked, [])
        && StandingOn(tile) is null or "path-1" or "house-1";

    /// <summary>
    /// Gives the name of the first building whose footprint overlaps the tile, or null when the
    /// tile is empty.
    /// </summary>
    string? StandingOn(Footprint tile) => island.Get<Engine.Entities.World>().With<Building>().With<GridTransform>()
        .Where(building => building.Footprint.Overlaps(tile))
        .Select(building => building.Get<Building>().Type.Name).FirstOrDefault();
}
