using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Fishing;

public sealed record FishingMissionBoatType : IRecord<FishingMissionBoatType>
{
    public Id<FishingMissionBoatType> Id { get; init; }
    public string Name { get; init; } = "";
    public IReadOnlyList<MissionSlot> MissionSlot { get; init; } = [];
    public IReadOnlyList<FishMarketMissionSlotGroup> MissionGroups { get; init; } = [];

    public bool HasMissionGroups => MissionGroups.Count > 0;

    public MissionSlot? Slot(int slotId) => MissionSlot.FirstOrDefault(slot => slot.MissionSlotId == slotId);
}

/// <summary>A page of mission slots at the market.</summary>
public sealed record FishMarketMissionSlotGroup
{
    /// <summary>Ids of the boat's slots, in the order shown.</summary>
    public IReadOnlyList<int> MissionSlots { get; init; } = [];

    /// <summary>With it, the page is there only while this event runs.</summary>
    public Id<EventType>? RelatedEvent { get; init; }

    /// <summary>The market opens on the page with the highest.</summary>
    public int Priority { get; init; }

    /// <summary>The texts of the page's info dialog.</summary>
    public string TitleKey { get; init; } = "";
    public string DescriptionKey { get; init; } = "";

    public bool ContainsSlotId(int slotId) => MissionSlots.Contains(slotId);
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
