using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Services.Tracking;

namespace Kestrel.Tidewood.Game.Services.Consent;

/// <summary>Asks for the first decision at the start, and waits for it. It never fails the start.</summary>
/// <param name="platform">Null for a service that keeps the choices itself.</param>
sealed class ConsentManagementInitializer(IConsentManagementService consent, IConsentPlatform? platform) : GameService
{
    Task<bool> initialization = null!;

    /// <param name="stepName">In the client funnel; the outcome is reported under it.</param>
    public async Task InitializeAsync(string stepName)
    {
        if (!await initialization)
        {
            Get<ITrackingHelper>().ClientFunnel($"{stepName}_INITIALIZATION_FAILED");
            return;
        }

        await consent.ShowNativeConsentOnlyIfNeededAsync();
        if (consent.HasSavedConsentSettings) return;
        await consent.ShowConsentBannerOnlyIfNeededAsync();
        if (platform is null) TrackCurrentConsentStatus(stepName);
        else TrackExternalConsentStatus(stepName, platform.UserStatus);
    }

    /// <summary>The service starts before all steps, so that an earlier yes counts for the first of them.</summary>
    protected override void Initialize() => initialization = InitializeServiceAsync();

    async Task<bool> InitializeServiceAsync()
    {
        try
        {
            return await consent.InitializeAsync();
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Log.Error<ConsentManagementInitializer>($"Consent management initialization failed: {exception.Message}");
            return false;
        }
    }

    void TrackExternalConsentStatus(string stepName, ConsentUserStatus status) =>
        Track(stepName, status.EnabledVendorIds.Count, status.DisabledVendorIds.Count);

    void TrackCurrentConsentStatus(string stepName)
    {
        var answers = Enum.GetValues<ConsentCategory>().Where(category => category > ConsentCategory.StrictlyNecessary)
            .ToLookup(consent.HasUserGivenConsent);
        Track(stepName, answers[true].Count(), answers[false].Count());
    }

    void Track(string stepName, int accepted, int refused) => Get<ITrackingHelper>().ClientFunnel(stepName
        + (refused == 0 ? "_DIALOG_ACCEPT_ALL" : accepted == 0 ? "_DIALOG_DECLINE_ALL" : "_DIALOG_ACCEPT_CUSTOM"));
}
