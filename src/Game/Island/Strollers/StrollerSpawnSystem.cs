/*
 * Brings strollers into the world until their number fits the residents of the open homes. On a
 * newly viewed ground it fills the paths in one go, and after that lets at most one person out of
 * a door every three seconds. It relies on Footways for doorsteps and paths, and StrollSystem
 * walks the people it creates.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>Lets people come out of their homes, the more the more live here. Some are out already at first.</summary>
[RunsIn(SystemGroup.Simulation)]
sealed class StrollerSpawnSystem : GameSystem
{
    const int ResidentsForOne = 2, Most = 14;

    const float SecondsBetween = 3;

    readonly Random chance = new(1);
    BuildingGround? ground;
    float wait;
    /// <summary>
    /// People begun since the ground was last switched. Zero allows the filling at once, and the
    /// number also picks the next look.
    /// </summary>
    int outings;

    Query Outside => World.With<Stroller>();

    protected override void OnCreated() => Require(World.With<Building>().With<GridTransform>());

    protected override void Update(float delta)
    {
        var ways = Get<Footways>();
        var grounds = Get<IBuildingGroundService>();
        var viewed = grounds.Shown(grounds.ViewedGround.Current).Current;
        if (ground is null || !viewed.IsSamePlaceAs(ground))
        {
            ground = viewed;
            wait = 0;
            outings = 0;
        }
        wait -= delta;
        // Without homes wait keeps falling, so the first home is served without delay.
        if (wait > 0 || ways.Doorsteps.Count == 0) return;
        wait = SecondsBetween;
        var wanted = Wanted(ways.Doorsteps);
        // The loop ends because each Begin adds a Stroller that Outside counts. Without paths,
        // people come out of doors from the start.
        if (outings == 0 && ways.Paths.Count > 0)
            while (Outside.Count < wanted) Begin(OneOf(ways.Paths), ways);
        else if (Outside.Count < wanted && OneOf(ways.Doorsteps) is { IsOpen: true } home && ways.IsFree(home.Outside))
            Begin(home.Outside, ways, home.Door);
    }

    static int Wanted(IReadOnlyList<Doorstep> homes)
    {
        var residents = 0;
        for (var i = 0; i < homes.Count; i++)
            if (homes[i].IsOpen) residents += homes[i].Residents;
        // Rounds up: 5 residents give (5 + 1) / 2 = 3 people, none give 0, and from 27 on it stays
        // at 14.
        return Math.Min((residents + ResidentsForOne - 1) / ResidentsForOne, Most);
    }

    /// <summary>
    /// With a door they start there and walk to the tile. Without one they start at their goal and
    /// decide where to go in their first walking update. Before equals tile, so they have no
    /// direction yet.
    /// </summary>
    void Begin((int X, int Y) tile, Footways ways, Vector3? door = null)
    {
        var goal = ways.MiddleOf(tile);
        World.Create()
            .Set(new Stroller(tile, tile, goal))
            .Set(new WorldPosition(door ?? goal)).Set(new WorldRotation())
            .Set(SeamlessZoomInput.InPlace(goal, finalScale: 0)).Set<SyncWorldPositionWithSeamlessZoomInputTag>()
            .Set<WorldScale>().Set<DisableOnZeroScaleTag>()
            .Set(new DesiredMovementVector()).Set(new MovementConfigData(.7f + chance.NextSingle() * .3f, 400, 1))
            .Set(new ViewAssetReference(StrollersFeature.Looks[outings++ % StrollersFeature.Looks.Length]))
            .Set(new DisableOnTidewoodFlag(TidewoodFlag.EditMode | TidewoodFlag.PlacementMode));
    }

    /// <summary>
    /// The list must not be empty, or the index 0 would throw. Update checks both lists before it
    /// asks.
    /// </summary>
    T OneOf<T>(IReadOnlyList<T> all) => all[chance.Next(all.Count)];
}
