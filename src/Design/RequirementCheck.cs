/*
 * Measures a player against Requirements and tells how much is lacking, not just whether something
 * is. Check fills a RequirementResult, and the AreMet overloads boil it down to yes or no through
 * AreAllRequirementsMet.
 */
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design;

/// <summary>What a player lacks. Nothing at all means that every requirement is met.</summary>
public readonly record struct RequirementResult
{
    public int MissingPlayerLevels { get; init; }
    public int PlayerLevelsTooHigh { get; init; }
    public int MissingGuildLevels { get; init; }
    public int MissingIslandLevels { get; init; }
    public bool NeedsHigherGuildRole { get; init; }
    public bool NeedsOtherShiftLevel { get; init; }
    /// <summary>
    /// A default result has null behind this property, which is read as an empty list.
    /// </summary>
    public IReadOnlyList<FriendshipRequirement> MissingFriendships { get => field ?? []; init; }
    public IReadOnlyList<ItemTransaction> MissingInventoryItems { get => field ?? []; init; }

    /// <summary>
    /// The counts can be summed because Check makes none negative; a negative one could cancel out
    /// a real lack.
    /// </summary>
    public bool AreAllRequirementsMet =>
        MissingPlayerLevels + PlayerLevelsTooHigh + MissingGuildLevels + MissingIslandLevels == 0
        && !NeedsHigherGuildRole && !NeedsOtherShiftLevel
        && MissingFriendships.Count + MissingInventoryItems.Count == 0;
}

public static class RequirementCheck
{
    /// <summary>A record without requirements demands nothing.</summary>
    public static bool AreMet(this Requirements? requirements, IPlayerFacts player) =>
        requirements is null || requirements.Check(player).AreAllRequirementsMet;

    /// <summary>
    /// An empty sequence is met.
    /// </summary>
    public static bool AreMet(this IEnumerable<Requirements> requirements, IPlayerFacts player) =>
        requirements.All(one => one.AreMet(player));

    /// <summary>
    /// If level 10 is wanted, a player at 7 lacks 3. Without a guild, a player lacks at least 1
    /// guild level even if 0 is wanted, and any wanted role. An absent maximum is replaced by the
    /// player's own level, which gives 0. A player who has no shift level passes whatever the list
    /// holds.
    /// </summary>
    public static RequirementResult Check(this Requirements wanted, IPlayerFacts player) => new()
    {
        MissingPlayerLevels = Lacking(wanted.MinPlayerLevel, player.Level),
        PlayerLevelsTooHigh = Math.Max(0, player.Level - (wanted.MaxPlayerLevel ?? player.Level)),
        MissingGuildLevels = Lacking(wanted.MinGuildLevel, player.GuildLevel),
        MissingIslandLevels = Lacking(
            wanted.MinIslandLevel, wanted.IslandBuildingGroundId is { } ground ? player.GroundLevel(ground) : null),
        NeedsHigherGuildRole =
            wanted.MinGuildRole is { } role && (player.GuildLevel is null || player.GuildRole < role),
        NeedsOtherShiftLevel =
            wanted.ShiftLevel.Count > 0 && player.ShiftLevel is { } shift && !wanted.ShiftLevel.Contains(shift),
        MissingFriendships =
            [.. wanted.Friendship.Where(friend => player.FriendshipLevel(friend.NpcId) < friend.Level)],
        MissingInventoryItems = wanted.CurrentResourceState.MissingFrom(player),
    };

    /// <summary>At least one level where there is no level at all.</summary>
    static int Lacking(int? wanted, int? level) =>
        wanted is null ? 0 : level is null ? Math.Max(1, wanted.Value) : Math.Max(0, wanted.Value - level.Value);
}
