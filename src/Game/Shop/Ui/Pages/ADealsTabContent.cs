/*
 * Shows deals that run out together, under a row with the time left. Subclasses supply the
 * expiration, the entries and the setting that remembers what was seen, and they call UpdateDeals
 * when the page opens or deals arrive. UpdateDeals shows the cards and starts the marking as seen,
 * or hides the timer row and may put up a note. The expiration also serves as the identity of a
 * set of deals: a stored value equal to it means that this set was seen before.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Pages;

/// <summary>Deals below the time that they have left. They count as seen once they were shown for a moment.</summary>
abstract class ADealsTabContent : ATabContent<ASingleRewardOfferViewDataEntry>
{
    const float SecondsBeforeMarkingDealsAsSeen = .1f;

    readonly TimerDisplayHolder timer = new() { AlignY = Align.Center };

    protected ADealsTabContent(ShopTabIdentifier tab) : base(tab, new SingleRewardOfferPairScroller())
    {
        TimerContainer = new()
        {
            Height = 72, Spacing = 15, Margin = new(18, 0),
            Children = [new Localizer("shop.newDealsIn") { Style = TextStyles.Soft }, timer, new UiNode { Grow = 1 }],
        };
        // The outer node has the same height and stays active, so hiding the row inside doesn't
        // move the list up.
        Insert(0, new UiNode { Height = 72, Children = [TimerContainer] });
    }

    protected Row TimerContainer { get; }

    protected abstract int Expiration { get; }

    protected abstract Setting<int> LastKnownTimeFrameKey { get; }

    protected abstract List<ASingleRewardOfferViewDataEntry> CreateEntries(
        SingleRewardOfferViewDataListCreator creator);

    protected abstract void AnnounceSeen(IEventsDispatcher events);

    protected virtual void UpdateDeals()
    {
        var entries = CreateEntries(new(Stage.Tools, new()));
        if (entries.Count == 0)
        {
            // With an expiration of 1000, a clock at 1000 or later gives the loading note. Before
            // that the note says that there are no deals, unless cards are still up; those stay.
            TimerContainer.Active = false;
            // The deals may have ended while a question covered the page.
            if (Expiration <= Get<ITimeService>().CurrentUtcTimestampInt) ShowLoading();
            else if (!HasCards) ShowNote("box", "shop.noDeals");
            return;
        }
        InBackground(MarkAsSeenAsync);
        timer.EndTimestamp = Expiration;
        TimerContainer.Active = true;
        Show(entries);
    }

    protected void ShowLoading() => ShowNote("hourglass", "shop.loading");

    protected async Task PurchaseAsync(Task<bool> purchase)
    {
        // The first await tells whether the request went through, the second reads the purchase's
        // own answer. IsEnabled is asked last, because the page may have been left in the
        // meantime.
        if (await Get<IPlayerRequests>().TryAsync(purchase) && await purchase && IsEnabled) UpdateDeals();
    }

    async Task MarkAsSeenAsync()
    {
        await Stage.Loop.Delay(SecondsBeforeMarkingDealsAsSeen, UntilDisabled);
        // Both are fetched before the save is awaited, so the announcement doesn't need the page's
        // stage afterwards.
        var (storage, events) = (Get<IRemoteKeyValueStorageService>(), Stage.Events);
        // A set that was seen before causes neither a save nor an event, however often the page is
        // updated.
        if (storage.Get(LastKnownTimeFrameKey) == Expiration) return;
        storage.Set(LastKnownTimeFrameKey, Expiration);
        await storage.SavePendingChangesAsync();
        AnnounceSeen(events);
    }
}
