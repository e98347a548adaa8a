/*
 * Keeps one accept-or-reject value per category id in the save, plus one flag that says whether
 * the player has decided at all. A query counts a value only while that flag is set, so clearing
 * the flag refuses everything at once. Callers write the choices with SetConsentStatus and then
 * call SaveConsentSettings, which sets the flag, saves and announces the change. The two Show
 * methods open dialogs that work on this same instance through those calls.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Services.Consent.Ui;

namespace Kestrel.Tidewood.Game.Services.Consent;

/// <summary>Keeps the player's choices on this machine, and asks for them with the game's own dialogs.</summary>
sealed class ConsentManagementService(
    ISaveService saved, IEventsDispatcher events, IUiStackingService views, INativeConsentHandler native)
    : IConsentManagementService
{
    public const string
        StrictlyNecessarySdksId = "E1BC3BED-1EA8-4D71-A614-E96A9BC1E2AE",
        PerformanceSdksId = "65793185-DA02-478E-83CB-70D7000A5925",
        FunctionalSdksId = "6127BA2A-3749-4733-9E30-3BD5F764ECFF",
        TargetingSdksId = "4A40862B-E9D1-419F-B466-4EEA8FFFBC7B",
        SocialMediaSdksId = "C128BFEE-7A8A-4B1F-89F4-AC005A4725A4",
        PersonalizationSdksId = "EE1FD7D1-84E7-484A-A0FD-25F09216EE5A";

    const int AcceptedStatus = 1, RejectedStatus = 0;

    /// <summary>
    /// Leads from a category id to its save key. The order of the entries is also the order of
    /// AllCategoryIds.
    /// </summary>
    static readonly OrderedDictionary<string, Setting<int>> SaveKeyByCategoryId = new()
    {
        [StrictlyNecessarySdksId] = SaveKeys.ConsentStatusForStrictlyNecessary,
        [PerformanceSdksId] = SaveKeys.ConsentStatusForPerformance,
        [FunctionalSdksId] = SaveKeys.ConsentStatusForFunctional,
        [TargetingSdksId] = SaveKeys.ConsentStatusForTargeting,
        [SocialMediaSdksId] = SaveKeys.ConsentStatusForSocialMedia,
        [PersonalizationSdksId] = SaveKeys.ConsentStatusForPersonalization,
    };

    public static IEnumerable<string> AllCategoryIds => SaveKeyByCategoryId.Keys;

    public INativeConsentHandler NativeConsentHandler => native;

    public bool HasSavedConsentSettings => saved.Get(SaveKeys.HasSavedConsentSettings);

    public Task<bool> InitializeAsync() => Task.FromResult(true);

    public bool HasUserGivenConsent(ConsentCategory category, out IReadOnlyList<string> rejectedVendors)
    {
        // Choices are kept by category and not by partner, so this list stays empty even when the
        // answer is false.
        rejectedVendors = [];
        return CategoryIdOf(category) is { } id && HasUserGivenConsentForPurpose(id);
    }

    /// <summary>Its purposes are the category ids.</summary>
    public bool HasUserGivenConsentForPurpose(string purposeId) => HasSavedConsentSettings
        && SaveKeyByCategoryId.TryGetValue(purposeId, out var key) && saved.Get(key) == AcceptedStatus;

    /// <summary>
    /// Skips a category without an id, which lets callers pass every enum value, None included.
    /// First choices count for nothing until SaveConsentSettings sets the flag.
    /// </summary>
    public void SetConsentStatus(ConsentCategory category, bool isConsenting)
    {
        if (CategoryIdOf(category) is { } id)
            saved.Set(SaveKeyByCategoryId[id], isConsenting ? AcceptedStatus : RejectedStatus);
    }

    public void SaveConsentSettings() => SetDecided(true);

    /// <summary>
    /// The single values stay in the save. Only the flag falls, and that alone makes both consent
    /// queries answer false.
    /// </summary>
    public void ResetConsentStatus() => SetDecided(false);

    public Task ShowConsentBannerAsync() => views.AskAsync(new ConsentPreferencesDialog(this, Layer));

    public Task ShowConsentBannerOnlyIfNeededAsync() =>
        HasSavedConsentSettings ? Task.CompletedTask : views.AskAsync(new ConsentBannerDialog(this, Layer));

    /// <summary>During the start, the dialogs stand in front of the loading screen.</summary>
    UiStackingCategory Layer => views.IsCategoryInUse(UiStackingCategory.LoadingScreen)
        ? UiStackingCategory.Connection
        : UiStackingCategory.Dialog;

    /// <summary>
    /// Categories that share an id share one saved value: rejecting AdNetwork also refuses
    /// DirectVideo. None and StrictlyNecessary have no id, so nothing is stored for them.
    /// </summary>
    static string? CategoryIdOf(ConsentCategory category) => category switch
    {
        ConsentCategory.Attribution => FunctionalSdksId,
        ConsentCategory.CloudServicesAnalytics or ConsentCategory.CloudServicesAdStorage => TargetingSdksId,
        ConsentCategory.AdNetwork or ConsentCategory.DirectVideo => PersonalizationSdksId,
        ConsentCategory.Performance => PerformanceSdksId,
        ConsentCategory.SocialMedia => SocialMediaSdksId,
        _ => null,
    };

    /// <summary>
    /// The event goes out last, so a listener that asks again at once finds the new decision.
    /// </summary>
    void SetDecided(bool isDecided)
    {
        saved.Set(SaveKeys.HasSavedConsentSettings, isDecided);
        saved.Save();
        events.SendEvent(new ConsentSettingsUpdatedEvent());
    }
}
