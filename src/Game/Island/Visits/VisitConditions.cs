/*
 * Two conditions on the visited player, each a predicate over the visit service together with the
 * events that may change its answer. The first passes its events through HasChanged, which
 * compares with the last result; the second does without such a check.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>Whether the visited player wants help on a board that the player can give. At home it is false.</summary>
public sealed class CanFulfillVisitingPlayerOrderCondition : EventCondition
{
    bool lastResult;

    /// <summary>
    /// With canFulfill false it holds when there is no request the player could fulfil, but still
    /// only during a visit.
    /// </summary>
    public CanFulfillVisitingPlayerOrderCondition(Stage stage, Id<OrderboardSlotType> board, bool canFulfill = true)
        : base(stage.Events, () => stage.Tools.Get<IVisitOtherPlayerService>().Visited is { } island
            && canFulfill == stage.Tools.Get<IGuildHelpService>()
                .DoesOtherPlayerHaveFulfillableHelpRequests(island.PlayerId, board.Value)) =>
        On<TidewoodFlagsChangedEvent>(_ => HasChanged()).On<OrderHelpInfoUpdatedEvent>(_ => HasChanged())
            .On<OtherPlayerDataUpdatedEvent>(_ => HasChanged()).On<GuildUpdatedEvent>(_ => HasChanged());

    protected override void OnFirstConditionListenerAdded()
    {
        // Taken before listening starts, so the first event is compared with the present answer
        // and not with the default false.
        lastResult = IsConditionTrue();
        base.OnFirstConditionListenerAdded();
    }

    bool HasChanged()
    {
        var before = lastResult;
        // Stored on each call: going from false to true returns true, and a second event with the
        // answer still true returns false.
        lastResult = IsConditionTrue();
        return lastResult != before;
    }
}

/// <summary>Whether the visited player is a member of a guild.</summary>
public sealed class IsVisitingPlayerInGuildCondition : EventCondition
{
    /// <summary>
    /// A missing GuildMember counts as not in a guild. checkForNotInGuild turns the answer round
    /// (true != true is false), but leaves the value for not visiting as given.
    /// </summary>
    public IsVisitingPlayerInGuildCondition(
        Stage stage, bool checkForNotInGuild = false, bool shouldReturnTrueInsteadOfFalseIfNotVisiting = false)
        : base(stage.Events, () => stage.Tools.Get<IVisitOtherPlayerService>().Visited is { } island
            ? island.GuildMember is { GuildId: >= 1, Role: >= GuildRoleType.Member } != checkForNotInGuild
            : shouldReturnTrueInsteadOfFalseIfNotVisiting) =>
        On<OtherPlayerDataUpdatedEvent>().On<ReturnToOwnArchipelagoEvent>();
}
