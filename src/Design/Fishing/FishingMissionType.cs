using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Fishing;

public sealed record FishingMissionType : IRecord<FishingMissionType>
{
    public Id<FishingMissionType> Id { get; init; }
    public string Name { get; init; } = "";
    public int MinResearchLevel { get; init; }
    public Id<EventType>? EventId { get; init; }

    /// <summary>Never drawn: it is the first mission of a slot that lists it.</summary>
    public bool Scripted { get; init; }

    public Id<FishableType>? FishableId { get; init; }

    /// <summary>Rarity stars; fish where the slot belongs to an event.</summary>
    public int StarGoal { get; init; }

    /// <summary>Seconds.</summary>
    public int Cooldown { get; init; }

    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];
}
