using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>Takes over the building commands that name a building of the player's guild.</summary>
interface IGuildBuildings
{
    /// <summary>Requests name a building by its id alone, so those of guilds lie above those of any player.</summary>
    const int FirstId = 1_000_000_000;

    FinishBuildingResponse Finish(Player player, int buildingId);

    SkipBuildingTimeResponse Skip(Player player, int buildingId);
}
