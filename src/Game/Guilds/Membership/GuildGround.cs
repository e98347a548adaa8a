/*
 * Describes the guild-owned building grounds of the design data anew and hands them, with the
 * guild's buildings, to the island's services. Open gives the grounds level 1 and their opening
 * expansions; Close leaves both unset and passes no buildings.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>Opens and closes the guild's island with the membership. Only a game state has a record of it.</summary>
sealed class GuildGround : GameService
{
    /// <summary>
    /// Expansion ids count from 1 in design order: places 40 and 41 get the ids 1 and 2.
    /// </summary>
    public void Open(IReadOnlyList<BuildingParam> buildings) => Set(buildings, type => new()
    {
        BalancingId = type.Id.Value,
        Level = 1,
        Expansion =
        {
            type.Opening.Expansions.Select((place, i) => new ExpansionParam { ExpansionId = i + 1, ClientId = place }),
        },
    });

    public void Close() => Set([], type => new() { BalancingId = type.Id.Value });

    void Set(IReadOnlyList<BuildingParam> buildings, Func<BuildingGroundType, BuildingGroundParam> describe)
    {
        var grounds = Design.BuildingGrounds.Where(type => type.IsGuildOwned).Select(describe).ToList();
        // Not awaited, so the buildings are set without waiting for the grounds to finish.
        Guard.InBackground(() => Get<IBuildingGroundService>().SetDataAsync(grounds, isOwnPlayerData: true));
        Get<IBuildingService>().SetGuildBuildingData(buildings);
    }
}
