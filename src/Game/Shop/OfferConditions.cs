/*
 * Builds conditions that pair a yes-or-no question with the events after which its answer may
 * differ. The question is asked of the services anew each time, while the events only say when to
 * ask. A check that comes to depend on something else therefore needs the matching event added to
 * its chain.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Levels;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>Questions about offers and deals that can be watched.</summary>
public sealed class OfferConditions(Toolbox tools, IEventsDispatcher events)
{
    IPaymentOfferService Offers => tools.Get<IPaymentOfferService>();

    /// <summary>
    /// The comparison flips the answer when the flag is set: an active offer gives true != false,
    /// so true, but with the flag true != true, so false. The other flags here work alike.
    /// </summary>
    public IConditionCheck OfferInCategoryActiveCondition(
        OfferDisplayCategory category, ShopTabIdentifier? tab = null, bool checkIfOfferIsInactive = false) =>
        OnOfferChanges(() => Offers.TryGetActiveOffersByCategory(category, tab, out _) != checkIfOfferIsInactive);

    public IConditionCheck PaymentOfferServiceInitializedCondition() =>
        new EventCondition(events, () => Offers.IsInitialized).On<PaymentOfferServiceInitializedEvent>();

    /// <summary>
    /// Reaching the level exactly is enough.
    /// </summary>
    public IConditionCheck PlayerShiftLevelCondition(int requiredShiftLevel) =>
        new EventCondition(events, () => tools.Get<IPlayerService>().ShiftLevel.Current >= requiredShiftLevel)
            .On<PlayerShiftLevelChangedEvent>();

    /// <summary>An offer or a chain wants a button on the HUD.</summary>
    public IConditionCheck SpotlightHudActiveCondition(bool checkIfSpotlightHudIsInactive = false) =>
        OnOfferChanges(() => IsSpotlightHudActive() != checkIfSpotlightHudIsInactive)
            .On<EventStartedEvent>().On<EventEndedEvent>().On<PlayerLevelUpEvent>().On<ChainOffersUpdatedEvent>();

    /// <summary>The player has seen the deals that the group has at present.</summary>
    public IConditionCheck DailyDealTimeframeKnownCondition(
        DailyDealGroup group, bool checkForUnknownTimeframe = false) =>
        new EventCondition(events, () => IsTimeframeKnown(group) != checkForUnknownTimeframe)
            .On<DailyDealsReceivedEvent>().On<LastKnownDailyDealsTimeFrameChangedEvent>().On<PlayerLevelChangedEvent>();

    /// <summary>
    /// Returns the concrete type so that callers can chain further events onto it.
    /// </summary>
    EventCondition OnOfferChanges(Func<bool> isTrue) =>
        new EventCondition(events, isTrue).On<PaymentOfferServiceInitializedEvent>().On<OfferPackageUpdatedEvent>();

    /// <summary>
    /// Chains are asked about only if no spotlight offer is active.
    /// </summary>
    bool IsSpotlightHudActive() =>
        Offers.TryGetActiveSpotlightOffers(out _) || tools.Get<IChainOfferService>().IsAnyChainOfferActiveForPlayer();

    /// <summary>
    /// The expiration time serves as the mark of a set of deals. If 500 was stored and the group
    /// now expires at 900, the deals are new to the player; once 900 is stored, they are known. A
    /// group that the server hasn't told has 0, so it counts as known only if 0 is stored.
    /// </summary>
    bool IsTimeframeKnown(DailyDealGroup group)
    {
        var deals = tools.Get<IDailyDealService>();
        return tools.Get<IRemoteKeyValueStorageService>().Get(deals.GetLastKnownTimeframeStorageKeyForGroup(group))
            == deals.GetDailyDealExpirationTimestamp(group);
    }
}
