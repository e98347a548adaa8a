/*
 * Keeps the daily deals of each group as last received, and fetches new ones when a group's time
 * runs out, the level listener asks for it or an event with deals starts. Every answer goes
 * through SetUpdatedInformation, which stores it, sets the one shared timer again and tells
 * listeners. When the timer ends, its group is requested, and the timer moves on to the next group
 * due. The groups and the set of running requests are shared by all these paths: a group in that
 * set is neither asked for twice nor waited for.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Protocol;
using ITimer = Kestrel.Tidewood.Engine.Time.ITimer;

namespace Kestrel.Tidewood.Game.Shop.Deals;

sealed class DailyDealService : GameService, IDailyDealService
{
    readonly List<DailyDealContainerGroupParam> groups = [];
    /// <summary>
    /// Groups whose request is still running. Both the request method and the choice of the next
    /// timer depend on it.
    /// </summary>
    readonly HashSet<DailyDealGroup> inProgressInfoRequests = [];
    DailyDealUpdateTimer timer = null!;
    DealPurchase purchase = null!;
    IDisposable? eventListener;

    public Id<EventType>? FirstEvent { get; set; }

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>
    /// The stored listener makes repeated calls harmless: only the first one subscribes.
    /// </summary>
    public void StartListeningToEventChanges() =>
        eventListener ??= Events.AddListener<EventStartedEvent>(OnEventStarted);

    /// <summary>
    /// An unknown group gives 0, a value that the timer also takes as having no end.
    /// </summary>
    public int GetDailyDealExpirationTimestamp(DailyDealGroup group) => Find(group)?.ReRollTimestamp ?? 0;

    /// <summary>
    /// Null means that the group hasn't been received, while an empty list means that it has no
    /// deals now or is being asked for.
    /// </summary>
    public IReadOnlyList<DailyDealContainerParam>? GetActiveDailyDeals(DailyDealGroup group) =>
        Find(group)?.AvailableContainers;

    public Setting<int> GetLastKnownTimeframeStorageKeyForGroup(DailyDealGroup group) =>
        RemoteKeys.LastKnownDailyDealTimeFrameKey(group);

    public void SetUpdatedInformation(IEnumerable<DailyDealContainerGroupParam> all)
    {
        groups.Clear();
        groups.AddRange(all);
        Announce();
    }

    public void SetUpdatedInformation(DailyDealContainerGroupParam group)
    {
        // A known group is replaced in its place and a new one is appended, so the other groups
        // keep their deals.
        var index = groups.FindLastIndex(known => known.DailyDealsGroupId == group.DailyDealsGroupId);
        if (index < 0) groups.Add(group);
        else groups[index] = group;
        Announce();
    }

    public Task<bool> TryPurchaseDailyDealAsync(DailyDealType deal)
    {
        // Read once before the purchase starts: if the group rolls over while the player decides,
        // the purchase is still held to the old end.
        var expiration = GetDailyDealExpirationTimestamp(deal.DailyDealGroup);
        return purchase.TryAsync(deal, () => expiration, async missing =>
        {
            var answer = await Get<INetworkService>().SendNetworkMessageAsync(
                new BuyDailyDealContainerRequest { Id = deal.Id.Value, MissingItem = { missing } });
            // Reached only when the request has been answered. If it throws, the counts stay as
            // they were.
            UpdateDailyDealContainerParamAfterPurchase(deal);
            return answer;
        });
    }

    public async Task SkipRefreshTimerAsync(DailyDealGroup group)
    {
        // The price follows from the seconds left: with an end at 4600 and the time at 1000, 3600
        // seconds are priced.
        var seconds = GetDailyDealExpirationTimestamp(group) - Now;
        var price = new ItemTransaction(Design.Constants.HardCurrency, Prices.Skip(Design, seconds));
        // If the requirement isn't met in the end, nothing is sent and the timer runs on.
        if (!await Get<IRequirementService>().PlayerInventory.InventoryItemsAvailableRequirementCheck(price)
                .IsMetAsync())
            return;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(
            new RefreshDailyDealContainerRequest { DailyDealsGroupId = (int)group }, isShared: true);
        SetUpdatedInformation(answer.DealContainerGroup);
    }

    protected override void Initialize()
    {
        // Created before any deals are announced, since each announcement cancels and sets this
        // same timer.
        timer = new(OnDailyDealUpdateTimerFinished);
        purchase = new(
            Stage.Tools, "dailyDeal", StatusCode.InvalidDailyDealContainerId, AdvertisementPlacement.DailyDeal);
        var levels = new DealUpdateListener(
            Get<IBalancingDataService>(), RequestDailyDealInfoForAllDealGroupsInBackground);
        Events.AddListener<PlayerLevelUpEvent>(levels.OnLevelUp);
    }

    DailyDealContainerGroupParam? Find(DailyDealGroup group) =>
        groups.Find(known => known.DailyDealsGroupId == (int)group);

    void Announce()
    {
        // The timer is set before listeners hear of the deals, so a group that is already over is
        // requested first.
        UpdateDailyDealUpdateTimer();
        Events.SendEvent(new DailyDealsReceivedEvent());
    }

    /// <summary>One timer serves all groups: it waits for the earliest that isn't being asked for already.</summary>
    void UpdateDailyDealUpdateTimer()
    {
        var timers = Get<ITimerService>();
        // Cancelled before its fields change, because the same object is used again and its name
        // is made from the group.
        timers.CancelTimer(timer);
        var next = groups
            .Where(group => group.ReRollTimestamp > 0)
            .Where(group => !inProgressInfoRequests.Contains((DailyDealGroup)group.DailyDealsGroupId))
            .MinBy(group => group.ReRollTimestamp);
        if (next is null) return;
        timer.DailyDealsGroup = (DailyDealGroup)next.DailyDealsGroupId;
        timer.EndTimestamp = next.ReRollTimestamp;
        // A group that is already over is handled at once. The callback comes back to this method,
        // but by then the group is in progress and is skipped, so the calls end when no group is
        // overdue. With two groups overdue, the earlier is requested first, then the other.
        if (Now >= timer.EndTimestamp && !Loop.IsQuitting) timer.CallbackAfterTimerIsDone();
        else timers.ScheduleTimer(timer);
    }

    void OnDailyDealUpdateTimerFinished(DailyDealGroup group)
    {
        purchase.CloseConfirmation();
        // This must come before the timer is set again: it marks the group as in progress.
        // Otherwise the same expired group would be picked once more.
        RequestUpdatedDailyDealsInBackground(group);
        Events.SendEvent(new DailyDealTimeFrameEndedEvent());
        UpdateDailyDealUpdateTimer();
    }

    void OnEventStarted(EventStartedEvent started)
    {
        // Events without a daily deal tied to them cause no request.
        if (Design.DailyDeals.Any(deal => deal.EventId?.Value == started.EventParam.BalancingId))
            RequestDailyDealInfoForAllDealGroupsInBackground();
    }

    void RequestDailyDealInfoForAllDealGroupsInBackground()
    {
        foreach (var group in Enum.GetValues<DailyDealGroup>()) RequestUpdatedDailyDealsInBackground(group);
    }

    void RequestUpdatedDailyDealsInBackground(DailyDealGroup group)
    {
        // Add returns false if the group is in the set already, so a second request during the
        // first is dropped.
        if (!inProgressInfoRequests.Add(group)) return;
        // The old deals are emptied in place, so anyone asking before the answer arrives gets an
        // empty list.
        Find(group)?.AvailableContainers.Clear();
        Guard.InBackground(async () =>
        {
            DailyDealContainerInfoResponse answer;
            try
            {
                var request = new DailyDealContainerInfoRequest { DailyDealsGroupId = (int)group };
                answer = await Stage.AskForDealsAsync(request);
            }
            finally
            {
                // Removed on failure too, so the group can be asked for again. It also has to
                // happen before the answer is stored, because setting the timer skips groups in
                // progress.
                inProgressInfoRequests.Remove(group);
            }
            SetUpdatedInformation(answer.DealContainerGroup);
        });
    }

    void UpdateDailyDealContainerParamAfterPurchase(DailyDealType deal)
    {
        // The group may have been replaced or emptied during the purchase. If the deal is no
        // longer there, nothing is counted.
        var bought = GetActiveDailyDeals(deal.DailyDealGroup)
            ?.FirstOrDefault(known => known.DailyDealContainerId == deal.Id.Value);
        if (bought is null) return;
        // Both counts go up locally, so checks for sold-out deals are right without another
        // request. No event is sent here.
        bought.PurchaseAmount++;
        bought.TempPurchaseAmount++;
    }

    sealed class DailyDealUpdateTimer(Action<DailyDealGroup> callback) : ITimer
    {
        public DailyDealGroup DailyDealsGroup { get; set; }

        public int EndTimestamp { get; set; }

        /// <summary>
        /// The name changes with the group, so set the group before scheduling and leave it alone
        /// until the timer is cancelled.
        /// </summary>
        public string Name => $"DailyDealUpdateTimer-{DailyDealsGroup.StoredName()}";

        public void CallbackAfterTimerIsDone() => callback(DailyDealsGroup);
    }
}
