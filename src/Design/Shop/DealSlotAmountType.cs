namespace Kestrel.Tidewood.Design.Shop;

/// <summary>How many deals of each category a player sees.</summary>
public sealed record DealSlotAmountType : IRecord<DealSlotAmountType>
{
    public Id<DealSlotAmountType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Seconds between two draws of the hot deals.</summary>
    public int HotDealRefreshTimer { get; init; } = 4 * 3600;
    /// <summary>By ascending player level.</summary>
    public IReadOnlyList<DealSlots> PlayerLevels { get; init; } = [];
}

public sealed record DealSlots
{
    public int PlayerLevel { get; init; } = 1;
    public IReadOnlyList<DailyDealSlots> DailyDealSlots { get; init; } = [];
    public IReadOnlyList<HotDealSlots> HotDealSlots { get; init; } = [];
}

public sealed record DailyDealSlots
{
    public DailyDealCategory DailyDealCategory { get; init; }
    public int Amount { get; init; }
}

public sealed record HotDealSlots
{
    public HotDealCategory HotDealCategory { get; init; }
    public int Amount { get; init; }
}
