/*
 * Two pages of timed deals, one for a group of daily deals and one for hot deals, which connect
 * their services to the shared deals page. Both register their listeners and then update once by
 * hand, so the page has content before an event comes. The end of a time frame brings up the
 * loading note, and received deals rebuild the list. The daily page also has a button in the timer
 * row that skips the wait; its result isn't used here, as new cards come with the received event.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Ui.Pages;

/// <summary>One group of the daily deals, with a button that pays for new ones.</summary>
sealed class DailyDealsTabContent : ADealsTabContent
{
    readonly DailyDealGroup group;
    readonly SkipButton skip = new(SkipTimerType.DailyDealRefresh, 0)
    {
        Height = 72, Text = LocalizerParams.CreateText("shop.newDealsNow"),
    };

    public DailyDealsTabContent(ShopTabIdentifier tab, DailyDealGroup group) : base(tab)
    {
        // Runs after the base constructor, which therefore must not read Expiration or the storage
        // key: both depend on the group.
        this.group = group;
        skip.ActionAsync = () => Get<IPlayerRequests>().TryAsync(Deals.SkipRefreshTimerAsync(group));
        TimerContainer.Add(skip);
    }

    protected override int Expiration => Deals.GetDailyDealExpirationTimestamp(group);

    protected override Setting<int> LastKnownTimeFrameKey => Deals.GetLastKnownTimeframeStorageKeyForGroup(group);

    IDailyDealService Deals => Get<IDailyDealService>();

    protected override void OnEnabled()
    {
        // The loading note also empties the list. An update that finds no deals afterwards can
        // thus show its own note, where it would otherwise leave the old cards up.
        Listen<DailyDealTimeFrameEndedEvent>(_ => ShowLoading());
        Listen<DailyDealsReceivedEvent>(_ => UpdateDeals());
        UpdateDeals();
    }

    protected override void UpdateDeals()
    {
        // Comes first because the base method returns early without deals and sets only the
        // timer's end, not the button's.
        skip.EndTimestamp = Expiration;
        base.UpdateDeals();
    }

    /// <summary>
    /// False sorts before true, hence the descending order. The sort is stable: of deals a, B, c,
    /// D, where B and D belong to the first event, it makes B, D, a, c. A null list counts as empty
    /// and leads to the note.
    /// </summary>
    protected override List<ASingleRewardOfferViewDataEntry> CreateEntries(
        SingleRewardOfferViewDataListCreator creator) => creator.CreateSingleRewardViewData(
        (Deals.GetActiveDailyDeals(group) ?? []).OrderByDescending(IsOfFirstEvent),
        deal => PurchaseAsync(Deals.TryPurchaseDailyDealAsync(deal)));

    protected override void AnnounceSeen(IEventsDispatcher events) =>
        events.SendEvent(new LastKnownDailyDealsTimeFrameChangedEvent());

    /// <summary>
    /// Also false for a container id that the balancing data doesn't know, as its missing event id
    /// can't equal the first event.
    /// </summary>
    bool IsOfFirstEvent(DailyDealContainerParam deal) => Deals.FirstEvent is { } first
        && Get<IBalancingDataService>().Current.DailyDeals.Find(new(deal.DailyDealContainerId))?.EventId == first;
}

/// <summary>
/// Keeps the order in which the service lists the deals, and leaves the timer row without a button.
/// </summary>
sealed class HotDealsTabContent() : ADealsTabContent(ShopTabIdentifier.HotDeals)
{
    protected override int Expiration => Deals.HotDealExpirationTimestamp;

    protected override Setting<int> LastKnownTimeFrameKey => RemoteKeys.LastKnownHotDealTimeFrameKey;

    IHotDealService Deals => Get<IHotDealService>();

    protected override void OnEnabled()
    {
        Listen<HotDealTimeFrameEndedEvent>(_ => ShowLoading());
        Listen<HotDealsReceivedEvent>(_ => UpdateDeals());
        UpdateDeals();
    }

    protected override List<ASingleRewardOfferViewDataEntry> CreateEntries(
        SingleRewardOfferViewDataListCreator creator) => creator.CreateSingleRewardViewData(
        Deals.GetActiveHotDeals() ?? [], deal => PurchaseAsync(Deals.TryPurchaseHotDealAsync(deal)));

    protected override void AnnounceSeen(IEventsDispatcher events) =>
        events.SendEvent(new LastKnownHotDealsTimeFrameChangedEvent());
}
