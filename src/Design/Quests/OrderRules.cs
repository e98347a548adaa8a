namespace Kestrel.Tidewood.Design.Quests;

/// <summary>
/// How a board's orders are drawn. Rewards follow an order's worth: the coins that selling its goods would bring.
/// </summary>
public sealed record OrderRules
{
    /// <summary>By ascending level.</summary>
    public IReadOnlyList<OrderSize> Sizes { get; init; } = [];

    /// <summary>The goods of a player's very first order. It can't be dismissed.</summary>
    public IReadOnlyList<ItemTransaction> FirstOrder { get; init; } = [];

    public OrderPay PositionPay { get; init; } = new();
    public OrderPay OrderPay { get; init; } = new();

    /// <summary>A ship's reward steps, each by the worth of an average row.</summary>
    public IReadOnlyList<OrderPay> StepPay { get; init; } = [];

    /// <summary>What a plane brings back for each crate that it took.</summary>
    public OrderPay ReturnPay { get; init; } = new();

    /// <summary>One of them comes with each full ship or plane.</summary>
    public IReadOnlyList<ItemTransaction> Surprises { get; init; } = [];

    /// <summary>Seconds until the next order, or until the vehicle is back.</summary>
    public int Cooldown { get; init; }

    public int DismissCooldown { get; init; }

    /// <summary>Seconds that a ship or a customer waits, or a plane keeps its rewards; 0 = for ever.</summary>
    public int Duration { get; init; }

    /// <summary>Null for a board that draws nothing.</summary>
    public OrderSize? SizeAt(int playerLevel) =>
        Sizes.Where((size, index) => index == 0 || size.PlayerLevel <= playerLevel).LastOrDefault();
}

public sealed record OrderSize
{
    /// <summary>From this level on.</summary>
    public int PlayerLevel { get; init; }

    public int MinPositions { get; init; } = 3;
    public int MaxPositions { get; init; } = 3;

    /// <summary>Of one position, on average.</summary>
    public int Worth { get; init; }

    /// <summary>Keeps cheap goods from filling the storage.</summary>
    public int MaxAmount { get; init; }

    /// <summary>No others are asked for while the player makes any of these; empty = all goods.</summary>
    public IReadOnlyList<InventoryItemData> Goods { get; init; } = [];

    /// <summary>The share of orders that a video pays.</summary>
    public double AdChance { get; init; }
}

/// <summary>What each coin of worth brings.</summary>
public sealed record OrderPay
{
    public double Coins { get; init; }
    public double Experience { get; init; }

    /// <summary>For tournaments and events. They grow with the root of the worth, so that levels can compete.</summary>
    public double Points { get; init; }
}
