/*
 * Answers whether a player meets the requirements of a design record, either as a bool from Meets
 * or as a refusal from Require. Both wrap the player in RequirementFacts, through which the design
 * code asks for levels, roles and amounts. Ground levels, friendships and finished quests come
 * from other features through the small interfaces at the end.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Checks the requirements of design records against a player.</summary>
sealed class RequirementChecker(Features features, GuildStore guilds)
{
    /// <summary>
    /// Looked up at first use and then kept, so the checker can be constructed without asking for
    /// these features.
    /// </summary>
    IGroundLevels Grounds => field ??= features.Get<IGroundLevels>();
    IFriendshipLevels Friendships => field ??= features.Get<IFriendshipLevels>();

    /// <summary>
    /// The nested RequirementFacts can't reach a primary constructor parameter of the outer class,
    /// but it can reach this property.
    /// </summary>
    GuildStore Guilds => guilds;

    public bool Meets(Player player, Requirements? requirements) =>
        requirements.AreMet(new RequirementFacts(player, this));

    /// <summary>Refuses with the first thing that the player lacks.</summary>
    public void Require(Player player, Requirements? requirements)
    {
        // Null requirements pass, as there is no result to match.
        if (requirements?.Check(new RequirementFacts(player, this)) is { AreAllRequirementsMet: false } result)
            throw new Refused(Reason(result));
    }

    /// <summary>
    /// The status helper decides; this only supplies the test for a single quest.
    /// </summary>
    public bool IsBlockedByQuest(Player player, QuestStatusCheckerHelper status) =>
        status.IsBlockedByQuest(quest => features.Get<IFinishedQuests>().IsFinished(player, quest));

    /// <summary>
    /// The order of the arms decides which lack is reported. A player who is short of both levels
    /// and friendships hears about the level. Whatever no arm names, such as missing items, ends as
    /// NotEnoughResources.
    /// </summary>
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

    /// <summary>
    /// Copies nothing: each property reads the player, guild or feature when it is asked.
    /// </summary>
    sealed class RequirementFacts(Player player, RequirementChecker checker) : IPlayerFacts
    {
        public int Level => player.Profile.Level;
        public int? ShiftLevel => player.Profile.ShiftLevel;
        /// <summary>
        /// Null for a player without a guild, which stays distinct from any level.
        /// </summary>
        public int? GuildLevel => checker.Guilds.Of(player)?.Profile.Level;
        /// <summary>
        /// Without a guild or a role in it, this is the enum's zero value.
        /// </summary>
        public GuildRoleEnum GuildRole =>
            (GuildRoleEnum)(checker.Guilds.Of(player)?.Members.RoleOf(player.Id) ?? default);
        public int? FriendshipLevel(Id<NpcType> npc) => checker.Friendships.LevelOf(player, npc);
        public int? GroundLevel(Id<BuildingGroundType> ground) => checker.Grounds.LevelOf(player, ground);
        public long GetAmount(InventoryItemData item) => player.Inventory.GetAmount(item);
        public long GetAmount(Id<InventoryGroupType> group) => player.Inventory.GetAmount(group);
    }
}

interface IFinishedQuests
{
    /// <summary>Of any type.</summary>
    bool IsFinished(Player player, Reference quest);
}

/// <summary>
/// RequirementFacts passes the null on, so the check can tell a missing ground from a low level.
/// </summary>
interface IGroundLevels
{
    /// <summary>Null if the player doesn't have that ground.</summary>
    int? LevelOf(Player player, Id<BuildingGroundType> ground);
}

/// <summary>
/// As with grounds, null reaches the check unchanged and isn't turned into level 0.
/// </summary>
interface IFriendshipLevels
{
    /// <summary>Null if there is no such resident.</summary>
    int? LevelOf(Player player, Id<NpcType> npc);
}
