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
    ItemTransaction? Cost { get; }
    ItemTransaction? Reward { get; }
}

public static class Deals
{
    /// <summary>How often a deal can still be bought until the deals change.</summary>
    public static int Left(this IDeal deal, int boughtEver, int boughtInThisRoll, int limitOfThisRoll)
    {
        var leftForEver = deal.MaxPurchaseAmount == 0 ? int.MaxValue : deal.MaxPurchaseAmount - boughtEver;
        return Math.Max(0, Math.Min(leftForEver, limitOfThisRoll - boughtInThisRoll));
    }
}

public enum DealRewardKind { Default, RandomResourceContainer }
