using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>The player's grounds and what stands on them.</summary>
sealed class IslandState : IPlayerState
{
    public static string Domain => "island";

    /// <summary>Enough for a building on every tile.</summary>
    public static int MaxSize => 2 << 20;

    public List<Ground> Grounds { get; init; } = [];
    public List<Building> Buildings { get; init; } = [];

    /// <summary>Ids are never used again.</summary>
    public int LastBuildingId { get; set; }

    /// <summary>Waits that the player has ended for free.</summary>
    public int FreeSkips { get; set; }

    /// <summary>How many of each level were demolished and not built again. Those have paid their rewards.</summary>
    public Dictionary<Id<BuildingType>, int> Demolished { get; init; } = [];

    public Ground? FindGround(Id<BuildingGroundType> type) => Grounds.Find(ground => ground.Type == type);

    public Ground Ground(int type) => FindGround(new(type)) ?? throw new Refused(StatusCode.InvalidBuildingGroundId);

    public Building Building(int id) =>
        Buildings.Find(building => building.Id == id) ?? throw new Refused(StatusCode.InvalidBuildingId);
}

static class PlayerIsland
{
    extension(Player player)
    {
        public IslandState Island => player.Get<IslandState>();
    }
}
