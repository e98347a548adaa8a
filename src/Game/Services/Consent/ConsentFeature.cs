/*
 * Puts together the consent platform, the service over it and the initializer that runs as the
 * start step, and registers the banner and preferences scenes. The service, the initializer and
 * both scenes share one platform, so they work on the same choices.
 */
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Services.Consent.Ui;

namespace Kestrel.Tidewood.Game.Services.Consent;

/// <summary>What the player allows to be recorded. It comes before every feature that records something.</summary>
/// <param name="fault">How the platform's start ends.</param>
sealed class ConsentFeature(LayerFault fault = LayerFault.None) : IFeature
{
    public void AddTo(GameSetup game)
    {
        var isPrivate = game.Options.IsPrivate;
        var asks = game.Options.AsksForConsent && !isPrivate;
        var configuration = new ExternalConsentConfiguration();
        var saved = asks ? game.Options.Settings : new SaveService("");
        // Where nobody is asked, the decision is marked as saved in a separate SaveService, so
        // this mark stays out of the game's own settings.
        if (!asks) saved.Set(SaveKeys.HasSavedConsentSettings, true);

        var platform = game.Service(
            new LocalConsentPlatform(configuration, saved, game.Get<IUiStackingService>()) { Fault = fault });
        var consent = game.Service(
            new ExternalConsentManagementService(platform, configuration, new DefaultNativeConsentHandler())
            {
                IsPrivate = isPrivate,
            });
        var initializer = game.Service(new ConsentManagementInitializer(consent, platform));
        StartStep step = null!;
        // The lambda reads step when it runs, not when it is made, so it must not run before
        // StartService has returned.
        step = game.StartService("Consent", () => initializer.InitializeAsync(step.ClientFunnelTrackingStepName));

        game.Scene("consent/banner", () => new ConsentBannerDialog(platform.Choices, UiStackingCategory.Dialog));
        game.Scene("consent/preferences",
            () => new ConsentPreferencesDialog(platform.Choices, UiStackingCategory.Dialog));
    }
}
