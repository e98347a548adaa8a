/*
 * Decides whether daily and hot deals carry an alert badge, and shows it. The evaluators check the
 * player's level and that there are deals, then compare the stored time frame with the current
 * expiry. The UI nodes ask their evaluator when they are enabled, and again when deals arrive, the
 * stored time frame changes or the player's level changes.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Shop.Deals;

/// <summary>Whether a group has deals that the player hasn't looked at.</summary>
sealed class DailyDealBadgeVisibilityEvaluator(Toolbox tools, DailyDealGroup group, Func<int> unlockLevel)
{
    public bool IsDailyDealBadgeVisible
    {
        get
        {
            var deals = tools.Get<IDailyDealService>();
            var seen = tools.Get<IRemoteKeyValueStorageService>()
                .Get(deals.GetLastKnownTimeframeStorageKeyForGroup(group));
            // A missing list counts as no deals, because null > 0 is false. A stored 1000 hides
            // the badge while the expiry is 1000, and a new expiry of 2000 shows it again. A
            // stored 0 counts as unseen whatever the expiry.
            return tools.Get<IPlayerService>().PlayerLevel.Current >= unlockLevel()
                && deals.GetActiveDailyDeals(group)?.Count > 0
                && (seen == 0 || seen != deals.GetDailyDealExpirationTimestamp(group));
        }
    }
}

sealed class HotDealBadgeVisibilityEvaluator(Toolbox tools, Func<int> unlockLevel)
{
    public bool IsHotDealBadgeVisible
    {
        get
        {
            var deals = tools.Get<IHotDealService>();
            var seen = tools.Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.LastKnownHotDealTimeFrameKey);
            // The unlock level is a function called at each read, so a changed value counts
            // without a new evaluator.
            return tools.Get<IPlayerService>().PlayerLevel.Current >= unlockLevel()
                && deals.GetActiveHotDeals()?.Count > 0
                && (seen == 0 || seen != deals.HotDealExpirationTimestamp);
        }
    }
}

sealed class DailyDealUnseenBadge(DailyDealBadgeVisibilityEvaluator evaluator) : UiNode
{
    readonly AlertBadge badge = new(39);

    protected override void OnCreated() => Add(badge);

    protected override void OnEnabled()
    {
        Listen<DailyDealsReceivedEvent>(_ => Show());
        Listen<LastKnownDailyDealsTimeFrameChangedEvent>(_ => Show());
        Listen<PlayerLevelChangedEvent>(_ => Show());
        // The events tell of later changes, so the first state has to be set here.
        Show();
    }

    void Show() => badge.Active = evaluator.IsDailyDealBadgeVisible;
}

sealed class HotDealUnseenBadge(HotDealBadgeVisibilityEvaluator evaluator) : UiNode
{
    readonly AlertBadge badge = new(39);

    protected override void OnCreated() => Add(badge);

    protected override void OnEnabled()
    {
        Listen<HotDealsReceivedEvent>(_ => Show());
        Listen<LastKnownHotDealsTimeFrameChangedEvent>(_ => Show());
        Listen<PlayerLevelChangedEvent>(_ => Show());
        Show();
    }

    void Show() => badge.Active = evaluator.IsHotDealBadgeVisible;
}
