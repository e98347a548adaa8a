/*
 * Stands in for a player's state in the tests: plain values set with an initialiser or a with
 * expression, returned through IPlayerFacts. Null means that a fact is unknown or, for the guild,
 * that there is none.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Tests;

sealed record TestPlayer : IPlayerFacts
{
    public int Level { get; init; } = 5;
    public int? ShiftLevel { get; init; }
    public int? GuildLevel { get; init; }
    public GuildRoleEnum GuildRole { get; init; }
    public int? Friendship { get; init; }
    public int? Ground { get; init; }
    public ItemTransaction[] Held { get; init; } = [];

    /// <summary>
    /// An item may be listed more than once; its amounts are added, and one not held gives 0.
    /// </summary>
    public long GetAmount(InventoryItemData item) => Held.Where(held => held.Item == item).Sum(held => held.Amount);
    public long GetAmount(Id<InventoryGroupType> group) =>
        Held.Where(held => held.Item.Group == group).Sum(held => held.Amount);
    /// <summary>
    /// The same answer for each resident, whichever is asked about.
    /// </summary>
    public int? FriendshipLevel(Id<NpcType> npc) => Friendship;
    public int? GroundLevel(Id<BuildingGroundType> ground) => Ground;
}
