namespace Kestrel.Tidewood.Design.Shop;

/// <summary>A code that is handed out outside the game, and that each player can redeem once.</summary>
public sealed record VoucherType : IRecord<VoucherType>
{
    public const int MaxCodeLength = 32;

    public Id<VoucherType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>What players type, in any case.</summary>
    public string Code { get; init; } = "";

    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];

    /// <summary>In seconds since 1970; 0 = from the beginning.</summary>
    public int StartTime { get; init; }

    /// <summary>In seconds since 1970; 0 = never.</summary>
    public int EndTime { get; init; }

    /// <summary>How many players of a world can redeem it; 0 = all.</summary>
    public int Quota { get; init; }
}
