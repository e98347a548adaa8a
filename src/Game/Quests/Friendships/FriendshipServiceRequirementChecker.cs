/*
 * Answers whether a friendship can rise to its next level and whether a greeting is worth
 * offering. The level, points and resident come from the caller, while the requirements are
 * checked against the player's facts anew with each call. Nothing is stored or changed here.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Npcs;

namespace Kestrel.Tidewood.Game.Quests.Friendships;

sealed class FriendshipServiceRequirementChecker : GameService, IFriendshipServiceRequirementChecker
{
    public static bool IsPointRequirementMet(FriendshipLevel level, int points) => points >= level.RequiredPoints;

    /// <summary>
    /// At the highest level, or if the next one isn't defined, the answer is no, however many
    /// points there are.
    /// </summary>
    public bool AreAllRequirementsForNextLevelMet(int level, int points, NpcType npc) =>
        level != npc.MaxLevel && npc.TryGetFriendshipLevelType(level + 1) is { } next
        && IsPointRequirementMet(next, points) && IsFriendshipRequirementMet(next) && IsPlayerLevelRequirementMet(next);

    /// <summary>
    /// With 40 points, an open greeting worth 10 and a next level at 50 this is true; once the
    /// greeting is used, the 40 points no longer do. The greeting's worth is that of the current
    /// level.
    /// </summary>
    public bool AreAllRequirementsForNextLevelMetAfterGreeting(Friendship friendship, NpcType npc) =>
        npc.TryGetFriendshipLevelType(friendship.Level) is { } level && AreAllRequirementsForNextLevelMet(
            friendship.Level, friendship.Points + (friendship.GreetingIsAvailable ? level.GreetingPoints : 0), npc);

    public bool IsPointRequirementForNextLevelMet(int level, int points, NpcType npc) =>
        npc.TryGetFriendshipLevelType(level + 1) is { } next && IsPointRequirementMet(next, points);

    /// <summary>
    /// A level without requirements passes, since All is true for an empty list.
    /// </summary>
    public bool IsFriendshipRequirementMet(FriendshipLevel level) =>
        Results(level).All(result => result.MissingFriendships.Count == 0);

    public bool IsPlayerLevelRequirementMet(FriendshipLevel level) =>
        Results(level).All(result => result is { MissingPlayerLevels: 0, PlayerLevelsTooHigh: 0 });

    public bool IsGreetingAvailable(Friendship friendship, NpcType npc) =>
        friendship.Level != npc.MaxLevel && friendship.GreetingIsAvailable;

    IEnumerable<RequirementResult> Results(FriendshipLevel level) =>
        level.FriendshipRequirements.Select(wanted => wanted.Check(Get<IPlayerFacts>()));
}
