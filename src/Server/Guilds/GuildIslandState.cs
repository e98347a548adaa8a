using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Island;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>The guild's ground and what stands on it. All members share it.</summary>
sealed class GuildIslandState : IGuildState
{
    public static string Domain => "guildIsland";

    public List<Ground> Grounds { get; init; } = [];
    public List<Building> Buildings { get; init; } = [];
    public int NextBuildingId { get; set; } = IGuildBuildings.FirstId;
}
