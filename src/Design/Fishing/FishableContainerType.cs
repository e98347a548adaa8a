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

    /// <summary>So many swim at least while its event runs.</summary>
    public int EventMinAmount { get; init; }

    /// <summary>From 0 to 1: that a treasure hangs on the line as well.</summary>
    public double TreasureChance { get; init; }

    public IReadOnlyList<FishableContent> Fishables { get; init; } = [];
    public string View { get; init; } = "";
    public FishConfigData FishConfigData { get; init; } = new();

    public bool Holds(Id<FishableType> fish) => Fishables.Any(content => content.Id == fish);
}

public sealed record FishableContent
{
    public Id<FishableType> Id { get; init; }
    public int Amount { get; init; } = 1;

    /// <summary>One for each lure; the first counts without a lure.</summary>
    public IReadOnlyList<int> Weight { get; init; } = [];
}
