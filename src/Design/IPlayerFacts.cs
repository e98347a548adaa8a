using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design;

/// <summary>What requirements ask about a player.</summary>
public interface IPlayerFacts : IInventory
{
    int Level { get; }

    /// <summary>Null where it isn't known; it then fits.</summary>
    int? ShiftLevel { get; }

    /// <summary>Null without a guild.</summary>
    int? GuildLevel { get; }
    GuildRoleEnum GuildRole { get; }

    /// <summary>Null for a resident whom the player hasn't met; no requirement fails by them.</summary>
    int? FriendshipLevel(Id<NpcType> npc);

    /// <summary>Null for a ground that the player doesn't own.</summary>
    int? GroundLevel(Id<BuildingGroundType> ground);
}
