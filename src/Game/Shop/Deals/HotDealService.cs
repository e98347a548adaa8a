/*
 * Keeps the hot deals of the current time frame, and asks the server for new ones when it ends or
 * a level changes their number. Each answer goes to SetUpdatedInformation, which stores the list,
 * sets the timer and then tells the listeners. When the timer fires, a waiting confirmation is
 * closed and the list is dropped until AskForDealsAsync gets an answer. Purchases run through
 * DealPurchase, with the timer's end as their expiry.
 */
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Deals;

sealed class HotDealService : GameService, IHotDealService
{
    /// <summary>
    /// Null before the first answer and from the start of a background update until its answer, so
    /// readers must expect it.
    /// </summary>
    IReadOnlyList<HotDealContainerParam>? deals;
    DefaultTimer timer = null!;
    DealPurchase purchase = null!;

    Refresher Updates => field ??=
        new(async () => Take(await Stage.AskForDealsAsync(new HotDealContainerInfoRequest())));

    public int HotDealExpirationTimestamp => timer.EndTimestamp;

    public IReadOnlyList<HotDealContainerParam>? GetActiveHotDeals() => deals;

    /// <summary>
    /// The event comes last, so that listeners already read the new list.
    /// </summary>
    public void SetUpdatedInformation(IReadOnlyList<HotDealContainerParam> told, int expiration)
    {
        deals = told;
        UpdateHotDealUpdateTimer(expiration);
        Events.SendEvent(new HotDealsReceivedEvent());
    }

    /// <summary>
    /// The expiry is passed as a function, so each check reads the timer's end at that moment. The
    /// purchase is counted after the server's answer; a failed request leaves the counts alone.
    /// </summary>
    public Task<bool> TryPurchaseHotDealAsync(HotDealType deal) =>
        purchase.TryAsync(deal, () => HotDealExpirationTimestamp, async missing =>
        {
            var answer = await Get<INetworkService>().SendNetworkMessageAsync(
                new BuyHotDealContainerRequest { Id = deal.Id.Value, MissingItem = { missing } });
            UpdateHotDealContainerParamAfterPurchase(deal);
            return answer;
        });

    /// <summary>The game state doesn't hold them, so each login asks.</summary>
    public async Task LoadAsync() =>
        Take(await Get<INetworkService>().SendNetworkMessageAsync(new HotDealContainerInfoRequest()));

    protected override void Initialize()
    {
        timer = new(OnHotDealUpdateTimerFinished, 0, "_hotDealUpdateTimer");
        purchase = new(Stage.Tools, "HotDeal", StatusCode.InvalidHotDealContainerId, AdvertisementPlacement.HotDeal);
        var levels = new DealUpdateListener(Get<IBalancingDataService>(), RequestUpdatedHotDealsInBackground);
        Events.AddListener<PlayerLevelUpEvent>(levels.OnLevelUp);
    }

    void Take(HotDealContainerInfoResponse answer) =>
        SetUpdatedInformation(answer.AvailableContainers, answer.ReRollTimestamp);

    /// <summary>
    /// The old schedule is cancelled first, even when no new one follows. An expiration equal to
    /// the current second counts as past and schedules nothing.
    /// </summary>
    void UpdateHotDealUpdateTimer(int expiration)
    {
        var timers = Get<ITimerService>();
        timers.CancelTimer(timer);
        if (Get<ITimeService>().CurrentUtcTimestampInt >= expiration) return;
        timer.EndTimestamp = expiration;
        timers.ScheduleTimer(timer);
    }

    void OnHotDealUpdateTimerFinished()
    {
        purchase.CloseConfirmation();
        RequestUpdatedHotDealsInBackground();
        Events.SendEvent(new HotDealTimeFrameEndedEvent());
    }

    /// <summary>
    /// While an update runs, a second cause such as a level-up adds no request: the answer under
    /// way serves both.
    /// </summary>
    void RequestUpdatedHotDealsInBackground()
    {
        if (Updates.IsRunning) return;
        deals = null;
        Guard.InBackground(Updates.RunAsync);
    }

    /// <summary>
    /// The list may have been dropped or replaced while the command ran; a deal that is no longer
    /// in it is passed over.
    /// </summary>
    void UpdateHotDealContainerParamAfterPurchase(HotDealType deal)
    {
        if (deals?.FirstOrDefault(known => known.HotDealContainerId == deal.Id.Value) is not { } bought) return;
        bought.PurchaseAmount++;
        bought.TempPurchaseAmount++;
    }
}
