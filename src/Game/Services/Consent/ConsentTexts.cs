/*
 * Holds the localization keys of the consent dialogs, and the groups from which the preferences
 * build their switches.
 */
namespace Kestrel.Tidewood.Game.Services.Consent;

static class ConsentTexts
{
    public static readonly ConsentBannerData Banner = new("consent.banner", "consent.manage", "consent.acceptAll");

    /// <summary>
    /// CloudServicesAnalytics and AdNetwork also stand for CloudServicesAdStorage and DirectVideo,
    /// which share their saved values in ConsentManagementService. Without an opt-out, the first
    /// group's switch is on and can't be changed.
    /// </summary>
    public static readonly ConsentManagePreferencesData Preferences = new(
        "consent.title", "consent.description",
        [
            Group(ConsentCategory.StrictlyNecessary, "island", "consent.necessary") with { HasConsentOptOut = false },
            Group(ConsentCategory.Attribution, "star", "consent.functional"),
            Group(ConsentCategory.CloudServicesAnalytics, "target", "consent.targeting"),
            Group(ConsentCategory.Performance, "chart", "consent.performance"),
            Group(ConsentCategory.AdNetwork, "video", "consent.personalization"),
            Group(ConsentCategory.SocialMedia, "friends", "consent.socialMedia"),
        ],
        "consent.save", "consent.acceptAll", "consent.rejectAll", ShowRejectAllButton: true);

    public static readonly NotAvailableWithoutConsentData NotAvailable =
        new("consent.needed.text", "consent.needed.settings", "consent.needed.notNow");

    /// <summary>
    /// Builds both keys from one stem: "consent.targeting" gives "consent.targeting.name" and
    /// "consent.targeting.text".
    /// </summary>
    static ConsentPreferenceGroupData Group(ConsentCategory category, string icon, string texts) =>
        new(category, icon, $"{texts}.name", $"{texts}.text");
}
