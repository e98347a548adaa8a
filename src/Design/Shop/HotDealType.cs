using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Shop;

public sealed record HotDealType : IRecord<HotDealType>, IDeal
{
    public Id<HotDealType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<EventType>? RelatedEventId { get; init; }
    public HotDealCategory Category { get; init; }
    public DealRewardKind RewardType { get; init; }
    public int MaxPurchaseAmount { get; init; }
    public int TempMaxPurchaseAmount { get; init; }
    public int Weight { get; init; } = 1;
    public int StacksizeDistributionContainer { get; init; }
    public bool NeedsInventoryCheck { get; init; }
    public int CommunityPageCooldown { get; init; }
    public Requirements? Requirement { get; init; }
    public ItemTransaction? Cost { get; init; }
    public ItemTransaction? Reward { get; init; }
    public string Icon { get => field ?? Name; init; }

    public bool IsCommunityPageDeal => Category == HotDealCategory.CommunityPage;
}

public enum HotDealCategory
{
    Advertisement,
    RandomResourceContainer,
    FishingLure,
    Pics,
    HC,
    SC,
    CommunityPage,
    SeaEvent,
    SpringTimeEvent,
}
