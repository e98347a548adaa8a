using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Items;

public sealed record ResourceType : IRecord<ResourceType>, IItem
{
    public Id<ResourceType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<InventoryGroupType> InventoryGroup { get; init; } = InventoryGroupType.Goods;
    public Id<EventType>? RelatedEvent { get; init; }

    /// <summary>What a missing piece costs.</summary>
    public IReadOnlyList<ItemRate> ResourceExchangeRate { get; init; } = [];

    /// <summary>What a sold piece brings.</summary>
    public IReadOnlyList<ItemRate> SoftCurrencyExchangeRate { get; init; } = [];

    /// <summary>What a piece turns into when its event is over.</summary>
    public IReadOnlyList<ItemRate> ConversionRate { get; init; } = [];

    public string Icon { get => field ?? Name; init; }
    public Id<ResourceGroupAsset>? ResourceGroup { get; init; }
    public TooltipType TooltipType { get; init; } = TooltipType.Resource;
    public int PelletDropOrderPriority { get; init; }
    public int UnlockLevel { get; init; }

    public InventoryItemData Item => new(InventoryGroup, Id.Value);
    public bool CanBeSold => ResourceExchangeRate.Count > 0 || SoftCurrencyExchangeRate.Count > 0;
}

/// <summary>What the tooltip of a resource tells.</summary>
public enum TooltipType
{
    Description = 0,
    DescriptionWithTitle = 1,

    /// <summary>Icon, texts, the amount that is there, and how fast it is made.</summary>
    Resource = 2,

    /// <summary>Icon, texts, and the amount that is there.</summary>
    Currency = 3,
    DescriptionWithTitleAndIcon = 10,
}
