using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop.Deals;

sealed class DealState : IPlayerState
{
    public static string Domain => "deals";

    /// <summary>By <see cref="Shelf.Name"/>. A shelf that never had a deal has none.</summary>
    public Dictionary<string, DealRoll> Rolls { get; init; } = [];

    /// <summary>When each free gift can be drawn again.</summary>
    public Dictionary<Id<HotDealType>, int> GiftCooldowns { get; init; } = [];
}

/// <summary>What lies on a shelf until it is drawn again.</summary>
sealed class DealRoll
{
    public int End { get; set; }

    public List<RolledDeal> Deals { get; init; } = [];

    /// <summary>By the id of the deal. It outlasts the draws.</summary>
    public Dictionary<int, int> BoughtEver { get; init; } = [];
}

sealed class RolledDeal
{
    public int Id { get; init; }

    public int Bought { get; set; }
}
