using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Design.Events;

/// <summary>Something that runs for a while. Its run has a server id; this is what runs.</summary>
public sealed record EventType : IRecord<EventType>
{
    public Id<EventType> Id { get; init; }
    public string Name { get; init; } = "";
    public EventKind Kind { get; init; }
    public string Icon { get; init; } = "calendar";

    /// <summary>The 3D model in its information dialog; empty = its icon.</summary>
    public string View { get; init; } = "";

    /// <summary>Who speaks in its dialogs.</summary>
    public Id<Character>? Host { get; init; }

    /// <summary>The tournament, festival, chain offer … of this run.</summary>
    public Reference? EventTypeId { get; init; }

    public Id<ThresholdEventType>? ThresholdEventId { get; init; }
    public IReadOnlyList<Id<ResourceType>> EventResource { get; init; } = [];
    public Id<OrderboardEventResourceDefinitionType>? OrderboardEventResourceDefinitionsId { get; init; }
    public Id<ResourceType>? OrderboardEventResource { get; init; }
    public IReadOnlyList<Id<BuildingGroupType>> EventBuildingGroups { get; init; } = [];
    public Id<BuffEventType>? RelatedBuffEvent { get; init; }
    public Id<PiggyBankType>? RelatedPiggyBankId { get; init; }
    public IReadOnlyList<Id<SpawnSystemDefinitionType>> RelatedSpawnSystemDefinition { get; init; } = [];
    public EventOrderboard? EventOrderboardsMetaData { get; init; }
    public Requirements? Requirements { get; init; }

    /// <summary>Its collectibles are the whole event, and not a further source of points for a ladder.</summary>
    public bool IsEggHunt => RelatedSpawnSystemDefinition.Count > 0 && ThresholdEventId is null;

    /// <summary>Behind its rewards, as "#rrggbb"; empty = the usual one.</summary>
    public string RewardBackgroundColor { get; init; } = "";
}

public sealed record EventOrderboard
{
    public Id<OrderboardSlotType> OrderboardId { get; init; }
    public Id<BuildingGroundType> BuildingGroundId { get; init; }
}

public enum EventKind
{
    Tournament,
    SeasonFestival,
    ThemedEvent,
    SkinSaleEvent,
    MysteryIslandEvent,
    ChainOfferEvent,
    FoodTruckEvent,
    PiggyBankEvent,
    TakeSurvey,
}
