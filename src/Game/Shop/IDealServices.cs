using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

public sealed record DailyDealsReceivedEvent : IGameEvent;

/// <summary>The time of a group is over; its new deals follow in a moment.</summary>
public sealed record DailyDealTimeFrameEndedEvent : IGameEvent;

/// <summary>The player has seen the present deals of a group.</summary>
public sealed record LastKnownDailyDealsTimeFrameChangedEvent : IGameEvent;

/// <summary>Five groups of deals that the server draws anew, each at its own time.</summary>
public interface IDailyDealService
{
    /// <summary>Whose deals come first: the event from which the player last went to the shop.</summary>
    Id<EventType>? FirstEvent { get; set; }

    /// <summary>From now on an event that has deals renews all groups when it starts.</summary>
    void StartListeningToEventChanges();

    /// <summary>0 for a group that the server hasn't told.</summary>
    int GetDailyDealExpirationTimestamp(DailyDealGroup group);

    /// <summary>Replaces all groups.</summary>
    void SetUpdatedInformation(IEnumerable<DailyDealContainerGroupParam> groups);

    void SetUpdatedInformation(DailyDealContainerGroupParam group);

    /// <summary>Null for an unknown group, empty while its new deals are on their way.</summary>
    IReadOnlyList<DailyDealContainerParam>? GetActiveDailyDeals(DailyDealGroup group);

    /// <summary>Checks, asks the player, and buys. True only if the server has accepted it.</summary>
    Task<bool> TryPurchaseDailyDealAsync(DailyDealType deal);

    /// <summary>Pays gems for new deals at once.</summary>
    Task SkipRefreshTimerAsync(DailyDealGroup group);

    /// <summary>Holds the group's expiration as it was when the player last looked.</summary>
    Setting<int> GetLastKnownTimeframeStorageKeyForGroup(DailyDealGroup group);
}

public sealed record HotDealsReceivedEvent : IGameEvent;

public sealed record HotDealTimeFrameEndedEvent : IGameEvent;

public sealed record LastKnownHotDealsTimeFrameChangedEvent : IGameEvent;

/// <summary>One list of deals that changes several times a day.</summary>
public interface IHotDealService
{
    /// <summary>0 until the server has told one that lies ahead.</summary>
    int HotDealExpirationTimestamp { get; }

    void SetUpdatedInformation(IReadOnlyList<HotDealContainerParam> deals, int expiration);

    /// <summary>Null until they are known, and while new ones are on their way.</summary>
    IReadOnlyList<HotDealContainerParam>? GetActiveHotDeals();

    /// <summary>Checks, asks the player, and buys. True only if the server has accepted it.</summary>
    Task<bool> TryPurchaseHotDealAsync(HotDealType deal);
}
