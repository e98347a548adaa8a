namespace Kestrel.Tidewood.Design.Shop;

/// <summary>A bargain of the day or of the hour.</summary>
public interface IDeal
{
    /// <summary>How often it can ever be bought; 0 = any.</summary>
    int MaxPurchaseAmount { get; }

    /// <summary>How often it can be bought until the deals change; 0 = any.</summary>
    int TempMaxPurchaseAmount { get; }

    int Weight { get; }

    /// <summary>Not offered to those who already own the reward.</summary>
    bool NeedsInventoryCheck { get; }

    Requirements? Requirement { get; }
    ItemAmount? Cost { get; }
    ItemAmount? Reward { get; }
}

public enum DealRewardKind { Default, RandomResourceContainer }
