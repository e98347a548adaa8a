/*
 * Decides whether the player is shown an offer unasked, and which dialog does it.
 * PromoteOfferAsync checks the conditions, notes the time, and then opens the spotlight dialog or
 * else the shop. The time of the last promotion is kept in the key-value storage and not in a
 * field, so the pause outlasts this object.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Tutorial;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <param name="SpecialOfferTabMinLevel">Below it, the shop opens at the gems.</param>
sealed record PromoteOfferConfig(
    int SpecialOfferTabMinLevel, int OfferShowMinLevel = 5, int MinSecondsBetweenOfferPromotions = 7200)
{
    public ShopTabIdentifier SpecialOfferShopTabIdentifier { get; init; } = ShopTabIdentifier.SpecialOffers;

    public ShopTabIdentifier HardCurrencyOfferShopTabIdentifier { get; init; } = ShopTabIdentifier.HardCurrency;
}

/// <summary>Shows one offer unasked when the player comes in, at most once in a while.</summary>
sealed class PromoteOfferHandler(PromoteOfferConfig config) : GameService
{
    IPaymentOfferService Offers => Get<IPaymentOfferService>();

    IRemoteKeyValueStorageService Values => Get<IRemoteKeyValueStorageService>();

    int Level => Get<IPlayerService>().PlayerLevel.Current;

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>Ends when the player has closed it. It waits behind the other dialogs of the start.</summary>
    public Task PromoteOfferAsync()
    {
        if (!ShouldPromoteOffer()) return Task.CompletedTask;
        // Noted before the dialog opens, because the dialog may wait in the queue for long: a
        // second call in the meantime finds the pause running and does nothing. Saving goes on in
        // the background so that it doesn't hold up the dialog.
        Values.Set(RemoteKeys.LastOfferPromotionTimestampKey, Now);
        Guard.InBackground(Values.SavePendingChangesAsync);
        Get<IShopTrackingService>().ShopClicked(ShopClickOption.ForcedOffer);
        var dialogs = Get<IPaymentDialogService>();
        if (Offers.TryGetActiveSpotlightOffers(out _)) return dialogs.ShowSpotlightOfferDialogAsync(queueDialog: true);
        // Reached only without an active spotlight offer. With a minimum level of 10, a player at
        // level 9 gets the gems and one at level 10 the special offers.
        var tab = Level < config.SpecialOfferTabMinLevel
            ? config.HardCurrencyOfferShopTabIdentifier
            : config.SpecialOfferShopTabIdentifier;
        return dialogs.ShowShopDialogAsync(tab, queueDialog: true);
    }

    /// <summary>
    /// Evaluation stops at the first condition that fails, so the offers aren't even looked up
    /// where payment isn't meant to start. A pause of exactly 7200 seconds, two hours, is enough by
    /// default.
    /// </summary>
    bool ShouldPromoteOffer() =>
        Get<IPluginInitializationStatusService>().ShouldGamePaymentServiceInitialize
        && Offers.GetAllOffersCommunicatedFromBackend().Count > 0 // Not every server sells something.
        && Level >= config.OfferShowMinLevel && !Get<ITutorialService>().IsNonWaitingTutorialGuidanceActive
        && Now - Values.Get(RemoteKeys.LastOfferPromotionTimestampKey) >= config.MinSecondsBetweenOfferPromotions;
}
