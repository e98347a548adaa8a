/*
 * Conditions on unseen claims, which ask the treat service again when the action counters or the
 * seen marks change.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;

namespace Kestrel.Tidewood.Game.Events.LuckyTreats;

/// <summary>Some treat can be claimed, and the player hasn't seen that yet.</summary>
public sealed class HasAnyLuckyTreatClaimUnseenCondition : EventCondition
{
    /// <summary>
    /// Both events are needed: the counters decide whether a treat can be claimed, and the saved
    /// mark whether the player knows. Without either one the answer would go stale.
    /// </summary>
    public HasAnyLuckyTreatClaimUnseenCondition(IEventsDispatcher events, ILuckyTreatService treats)
        : base(events, treats.ShouldShowLuckyTreatBadge) =>
        On<PlayerActionCountersChangedEvent>().On<LuckyTreatClaimSeenStatusChangedEvent>();
}

/// <summary>The same for one kind of treat.</summary>
public sealed class HasLuckyTreatUnseenCondition : EventCondition
{
    public HasLuckyTreatUnseenCondition(IEventsDispatcher events, ILuckyTreatService treats, Id<ResourceType> treat)
        : base(events, () => treats.HasUnseenClaim(treat)) =>
        On<PlayerActionCountersChangedEvent>().On<LuckyTreatClaimSeenStatusChangedEvent>();
}
