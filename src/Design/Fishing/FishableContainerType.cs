using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Fishing;

/// <summary>A shadow in the water: one of several fish may bite.</summary>
public sealed record FishableContainerType : IRecord<FishableContainerType>
{
    public Id<FishableContainerType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Seconds until it swims away.</summary>
    public int ExpirationTimer { get; init; }

    public int Weight { get; init; } = 1;
    public Id<EventType>? EventId { get; init; }
    public int EventMinAmount { get; init; }
    public IReadOnlyList<FishableContent> Fishables { get; init; } = [];
    public string View { get; init; } = "";
}

public sealed record FishableContent
{
    public Id<FishableType> Id { get; init; }
    public int Amount { get; init; } = 1;

    /// <summary>One for each lure; the first counts without a lure.</summary>
    public IReadOnlyList<int> Weight { get; init; } = [];
}
