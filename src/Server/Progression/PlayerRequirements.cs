using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Island;

namespace Kestrel.Tidewood.Server.Progression;

/// <summary>What requirements ask about a player.</summary>
sealed class RequirementFacts(Player player) : IPlayerFacts
{
    public int Level => player.Profile.Level;
    public int? ShiftLevel => player.Profile.ShiftLevel;
    public int? GuildLevel => null;
    public GuildRole GuildRole => GuildRole.Outsider;
    public int? FriendshipLevel(Id<NpcType> npc) => null;
    public int? GroundLevel(Id<BuildingGroundType> ground) => player.Island.FindGround(ground)?.Level;
    public long Amount(ItemId item) => player.Inventory.Amount(item);
    public long Amount(Id<InventoryGroupType> group) => player.Inventory.Amount(group);
}

static class PlayerRequirements
{
    extension(Player player)
    {
        public bool Meets(Requirements? requirements) => requirements.AreMet(new RequirementFacts(player));

        /// <summary>Refuses with the first thing that the player lacks.</summary>
        public void Require(Requirements? requirements)
        {
            if (requirements?.Check(new RequirementFacts(player)) is { AreAllRequirementsMet: false } result)
                throw new Refused(Reason(result));
        }
    }

    static StatusCode Reason(RequirementResult result) => result switch
    {
        { MissingPlayerLevels: > 0 } => StatusCode.PlayerLevelTooLow,
        { PlayerLevelsTooHigh: > 0 } => StatusCode.PlayerLevelTooHigh,
        { NeedsOtherShiftLevel: true } => StatusCode.PlayerShiftLevelDoesNotMatch,
        { MissingGuildLevels: > 0 } => StatusCode.GuildLevelTooLow,
        { NeedsHigherGuildRole: true } => StatusCode.GuildMemberNotAuthorized,
        { MissingIslandLevels: > 0 } => StatusCode.InvalidBuildingGroundLevel,
        { MissingFriendships.Count: > 0 } => StatusCode.MissingNpcFriendship,
        _ => StatusCode.NotEnoughResources,
    };
}
