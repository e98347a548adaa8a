using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Events;

/// <summary>The doghouse and its two kinds of treat.</summary>
public sealed record LuckyTreatConstants
{
    public Id<WorldSlotType> DoghouseWorldSlotId { get; init; }

    /// <summary>Claimed for a video.</summary>
    public Id<ResourceType> Regular { get; init; }

    public Id<PlayerActionCounterType> ClaimCounter { get; init; }

    /// <summary>Comes by letter.</summary>
    public Id<ResourceType> Community { get; init; }

    public Id<PlayerActionCounterType> CommunityClaimCounter { get; init; }
    public int MaxAmountOfUsableDogTreatsAtOnce { get; init; } = 1;

    /// <summary>The order in which treats are considered for the sign over the doghouse.</summary>
    public IReadOnlyList<Id<ResourceType>> IconPriorityList { get; init; } = [];

    /// <summary>A treat's rewards are those of the container that has its id.</summary>
    public static Id<RandomResourceContainerType> RewardsOf(Id<ResourceType> treat) => new(treat.Value);
}
