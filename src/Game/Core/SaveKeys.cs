/*
 * Declares settings saved on this machine, each pairing the key it is stored under with the value
 * it has until something is saved. AssetSetup.SavedKey compares these keys and stops the start if
 * two features claim the same one. A changed key no longer finds what was saved under the old one,
 * whereas renaming a field leaves saved data alone.
 */
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>The keys of everything saved on this machine, regardless of the player.</summary>
public static class SaveKeys
{
    /// <summary>Reserved names: nothing is stored under them.</summary>
    public const string
        LastConnectedHostKey = "LAST_CONNECTED_HOST",
        FirstUsedDeviceUniqueIdentifierUwp = "FIRST_USED_DEVICE_UNIQUE_IDENTIFIER_UWP",
        KeyForLastForegroundTime = "LAST_FOREGROUND_TIME";

    /// <summary>
    /// Field and key differ in places: ProductionReadyReminderBuildingIds is stored as
    /// PRODUCTION_READY_REMINDER, so search saved data for the quoted key.
    /// </summary>
    public static readonly Setting<string>
        PreferredLanguageKey = new("PREFERRED_LANGUAGE_KEY", ""),
        LocalNotificationsKey = new("LOCAL_NOTIFICATIONS_KEY", ""),
        SeenCurrentProject = new("SEEN_CURRENT_PROJECT", ""),
        ProductionReadyReminderBuildingIds = new("PRODUCTION_READY_REMINDER", ""),
        LastCustomEndpoint = new("LAST_CUSTOM_ENDPOINT_KEY", ""),
        LeaderboardRegion = new("LEADERBOARD_REGION", "");

    /// <summary>
    /// These start at 1 because a default of 0 would give a new machine zero volume and a zero
    /// interface size.
    /// </summary>
    public static readonly Setting<float>
        SettingSfxVolume = new("SETTING_SFX_VOLUME", 1),
        SettingMusicVolume = new("SETTING_MUSIC_VOLUME", 1),
        SettingAmbienceVolume = new("SETTING_AMBIENCE_VOLUME", 1),
        SettingInterfaceSize = new("SETTING_INTERFACE_SIZE", 1);

    public static readonly Setting<int>
        LastBlogVersion = new("LAST_BLOG_VERSION", 0),
        LastClearedCacheIdKey = new("LAST_CLEARED_CACHE_ID_KEY", 0);

    /// <summary>1 = accepted, 0 = rejected.</summary>
    public static readonly Setting<int>
        ConsentStatusForStrictlyNecessary = new("CONSENT_STRICTLY_NECESSARY", 0),
        ConsentStatusForPerformance = new("CONSENT_PERFORMANCE", 0),
        ConsentStatusForSocialMedia = new("CONSENT_SOCIAL_MEDIA", 0),
        ConsentStatusForTargeting = new("CONSENT_TARGETING", 0),
        ConsentStatusForFunctional = new("CONSENT_FUNCTIONAL", 0),
        ConsentStatusForPersonalization = new("CONSENT_PERSONALIZATION", 0);

    /// <summary>The default means that the player hasn't chosen.</summary>
    public static readonly Setting<int>
        SettingQualityLevel = new("SETTING_QUALITY_LEVEL_v2", -1),
        SettingTargetFrameRate = new("SETTING_TARGET_FRAME_RATE", 0);

    public static readonly Setting<string> LastShownLoadingId = new("LAST_SHOWN_LOADING_ID", "");

    /// <summary>
    /// The consent numbers read 0 both when rejected and when never saved, so they can't tell a
    /// refusal from a missing answer. HasSavedConsentSettings is kept apart from them and, like the
    /// other flags, starts as false.
    /// </summary>
    public static readonly Setting<bool>
        SettingFullscreen = new("SETTING_FULLSCREEN", false),
        LastUseDeviceIdSetting = new("LAST_USE_DEVICE_ID_SETTING_KEY", false),
        HasSavedConsentSettings = new("CONSENT_SAVED", false),
        HasCaughtFishKey = new("CAUGHT_FISH", false),
        HasSeenCommunityLuckyTreatClaimKey = new("COMMUNITY_LUCKY_TREAT_CLAIM", false),
        HasSeenLuckyTreatClaimKey = new("LUCKY_TREAT_CLAIM", false);
}
