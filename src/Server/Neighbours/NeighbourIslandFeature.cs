using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Island;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Neighbours;

/// <summary>Gives a simulated person the island of their level, once more than their profile is needed.</summary>
sealed class NeighbourIslandFeature(DesignData design, Neighbourhood neighbourhood, BuildingFeature buildings) : Feature
{
    public override HookOrder Order => HookOrder.Island;

    /// <summary>In place of a newcomer's island, before the other features look at it.</summary>
    public override IEnumerable<SetUpStep<Player>> PlayerSetUp => [new("neighbour", CatchUp)];

    public override void CatchUp(Player player)
    {
        if (neighbourhood.Of(player) is not { } neighbour)
            return;
        neighbourhood.UpdateProfile(player, neighbour);

        var state = player.Get<NeighbourIslandState>();
        if (state.FeaturesLevel != player.Profile.Level)
            OpenFeatures(player, state.FeaturesLevel = player.Profile.Level);
        if (state.Level == 0)
            Rebuild(player, neighbour, state.Level = player.Profile.Level);
    }

    /// <summary>
    /// An island grows only when somebody looks at it: to lay out those of all guild mates takes too long.
    /// </summary>
    public override void ReceiveVisitor(Player player)
    {
        if (neighbourhood.Of(player) is not { } neighbour)
            return;
        var state = player.Get<NeighbourIslandState>();
        if (state.Level != player.Profile.Level)
            Rebuild(player, neighbour, state.Level = player.Profile.Level);
    }

    void OpenFeatures(Player player, int level)
    {
        var features = player.Get<ProgressState>().Features;
        features.Clear();
        features.UnionWith(design.FeaturesAt(level));
    }

    void Rebuild(Player player, Neighbour neighbour, int level)
    {
        var island = player.Island;
        foreach (var building in island.Buildings)
            buildings.ChangeEffects(player, buildings.EffectsOf(building), new(), mayRefuse: false);
        island.Buildings.Clear();
        island.Grounds.Clear();

        foreach (var ground in design.GroundsAt(level))
        {
            var layout = IslandPlanner.LayOut(design, ground, neighbour.Seed, level);
            island.Grounds.Add(new() { Type = ground.Id, Expansions = [.. layout.Expansions] });
            buildings.AddStartBuildings(player, layout);
        }
        island.FindGround(BuildingGroundType.Home)?.Name = neighbour.Type.IslandName;
        foreach (var building in island.Buildings)
            Dress(building, neighbour.Seed);
    }

    /// <summary>About every fourth building that could have another look has one.</summary>
    void Dress(Building building, int seed)
    {
        var skins = design.Buildings[building.Type].AvailableSkins;
        if (skins.Count > 0 && (building.X * 7 + building.Y * 13 + seed) % 4 == 0)
            building.Skins = [skins[seed % skins.Count].Value];
    }
}

sealed class NeighbourIslandState : IPlayerState
{
    public static string Domain => "neighbourIsland";

    /// <summary>The level for which the island was laid out.</summary>
    public int Level { get; set; }

    /// <summary>The level whose features are open.</summary>
    public int FeaturesLevel { get; set; }
}
