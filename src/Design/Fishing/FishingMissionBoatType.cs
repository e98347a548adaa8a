using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Fishing;

public sealed record FishingMissionBoatType : IRecord<FishingMissionBoatType>
{
    public Id<FishingMissionBoatType> Id { get; init; }
    public string Name { get; init; } = "";
    public IReadOnlyList<MissionSlot> MissionSlot { get; init; } = [];
}

public sealed record MissionSlot
{
    public int MissionSlotId { get; init; }
    public Id<EventType>? EventId { get; init; }
    public ItemTransaction? Costs { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<MissionChoice> Mission { get; init; } = [];
}

public sealed record MissionChoice
{
    public Id<FishingMissionType> MissionId { get; init; }
    public int Weight { get; init; } = 1;
}
