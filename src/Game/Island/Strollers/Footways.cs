/*
 * Holds a map of how much people like each tile of one ground, together with its paths and the
 * doorsteps of its homes. Survey rebuilds all of it and has to run before MiddleOf is used.
 * StrollSystem then asks for the next tile, a home or a way out, and StrollerSpawnSystem reads the
 * doorsteps and paths to place new people.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>Where people walk: on free land, rather on paths, and up to the doors of homes.</summary>
sealed class Footways : GameService
{
    /// <summary>
    /// Grass and Path are the liking of a tile, the other two multiply it by direction. A path
    /// straight ahead weighs 6 * 3 = 18, grass to the side .3 and a path back .6.
    /// </summary>
    const float Grass = .3f, Path = 6, StraightOn = 3, Back = .1f;

    /// <summary>Paths lie a little above the grass.</summary>
    const float Height = .03f;

    static readonly (int X, int Y)[] Directions = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    readonly List<Doorstep> doorsteps = [];
    readonly List<(int X, int Y)> paths = [];
    BuildingGround? ground;

    /// <summary>How much people like to walk on each tile; 0 where they can't.</summary>
    float[,] liking = new float[0, 0];

    public IReadOnlyList<Doorstep> Doorsteps => doorsteps;

    public IReadOnlyList<(int X, int Y)> Paths => paths;

    public void Survey(BuildingGround land, Query buildings)
    {
        ground = land;
        liking = new float[land.Layout.WidthInTiles, land.Layout.HeightInTiles];
        doorsteps.Clear();
        paths.Clear();
        // Unlocked land comes first, because the buildings then overwrite the tiles they cover.
        foreach (var expansion in land.Unlocked)
            foreach (var (x, y) in land[expansion].Tiles()) liking[x, y] = Grass;
        // Buildings of another ground, or of the wrong owner, would block tiles that are free
        // here.
        foreach (var building in buildings)
            if (building.Get<Building>().Ground == land.Type.Id
                && building.Has<OtherPlayerOwnedTag>() == land.IsForeign) Add(building, land);
    }

    public bool IsFree((int X, int Y) tile) => LikingOf(tile) > 0;

    /// <summary>The home whose door is in front of this tile.</summary>
    public Doorstep? HomeAt((int X, int Y) tile)
    {
        foreach (var doorstep in doorsteps)
            if (doorstep.Outside == tile) return doorstep;
        return null;
    }

    /// <summary>
    /// Throws before the first survey, when there is no ground yet.
    /// </summary>
    public Vector3 MiddleOf((int X, int Y) tile) =>
        ground!.MiddleOf(new(tile.X, tile.Y, 1, 1)) + new Vector3(0, Height, 0);

    /// <summary>A free neighbour, rather straight on than back; the tile itself if there is none.</summary>
    public (int X, int Y) Next((int X, int Y) tile, (int X, int Y) before, Random chance)
    {
        var next = tile;
        var highest = 0f;
        // The tile mirrored across this one: from (4, 5) to (5, 5), ahead is (6, 5). For someone
        // who has just come out, before equals tile, so no direction is favoured.
        var ahead = (2 * tile.X - before.X, 2 * tile.Y - before.Y);
        foreach (var (x, y) in Directions)
        {
            var neighbour = (tile.X + x, tile.Y + y);
            var taste = neighbour == ahead ? StraightOn : neighbour == before ? Back : 1;
            // A random share of the weight, so the likeliest way usually wins but not always. A
            // blocked tile gives 0 and can't beat the starting value of highest.
            var lot = LikingOf(neighbour) * taste * chance.NextSingle();
            if (lot > highest)
            {
                next = neighbour;
                highest = lot;
            }
        }
        return next;
    }

    /// <summary>The way out for those who stand where something was set down.</summary>
    public (int X, int Y) FreeNear((int X, int Y) tile)
    {
        var nearest = tile;
        var least = int.MaxValue;
        for (var x = 0; x < liking.GetLength(0); x++)
            for (var y = 0; y < liking.GetLength(1); y++)
            {
                // The squared distance is enough to compare. Of equally near tiles the first found
                // stays, and without any free one the tile itself is returned.
                var distance = (x - tile.X) * (x - tile.X) + (y - tile.Y) * (y - tile.Y);
                if (distance < least && IsFree((x, y)))
                {
                    nearest = (x, y);
                    least = distance;
                }
            }
        return nearest;
    }

    /// <summary>
    /// The cast turns a negative index into a huge number, so one comparison checks both ends.
    /// Tiles outside the map count as blocked.
    /// </summary>
    float LikingOf((int X, int Y) tile) =>
        (uint)tile.X < liking.GetLength(0) && (uint)tile.Y < liking.GetLength(1) ? liking[tile.X, tile.Y] : 0;

    void Add(Entity building, BuildingGround land)
    {
        var group = Design.BuildingGroups[building.Get<Building>().Type.BuildingGroupId];
        foreach (var (x, y) in building.Footprint.Tiles())
        {
            // Everything but a path blocks its whole footprint.
            liking[x, y] = group.IsPath ? Path : 0;
            if (group.IsPath) paths.Add((x, y));
        }
        if (group.Category == BuildingCategory.Homes) doorsteps.Add(Doorstep.Of(building, land));
    }
}
