using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.Consent;

public enum ConsentCategory
{
    None,
    StrictlyNecessary,
    CloudServicesAdStorage,
    CloudServicesAnalytics,
    Attribution,
    AdNetwork,
    DirectVideo,

    /// <summary>The game's own tracking, and error reports.</summary>
    Performance,

    SocialMedia,
}

/// <summary>The player has changed or withdrawn the decision.</summary>
public readonly record struct ConsentSettingsUpdatedEvent : IGameEvent;

/// <summary>The answer to the operating system's own question has changed.</summary>
public readonly record struct NativeConsentStatusChangedEvent : IGameEvent;

/// <summary>What the player allows to be recorded. Without a saved yes, everything is refused.</summary>
public interface IConsentManagementService
{
    INativeConsentHandler NativeConsentHandler { get; }

    /// <summary>Whether the player has made a decision that still stands.</summary>
    bool HasSavedConsentSettings { get; }

    /// <summary>In a private run the preferences don't open, so nothing can be allowed.</summary>
    bool IsPrivate => false;

    /// <summary>True if the service can answer.</summary>
    Task<bool> InitializeAsync();

    /// <param name="rejectedVendors">The partners that stand against it; "all" means every one.</param>
    bool HasUserGivenConsent(ConsentCategory category, out IReadOnlyList<string> rejectedVendors);

    bool HasUserGivenConsent(ConsentCategory category) => HasUserGivenConsent(category, out _);

    bool HasUserGivenConsentForPurpose(string purposeId);

    /// <summary>Withdraws the decision, so that the next start asks again.</summary>
    void ResetConsentStatus();

    /// <summary>Shows the preferences, and ends when they are closed.</summary>
    Task ShowConsentBannerAsync();

    /// <summary>Asks for the first decision, unless there is one.</summary>
    Task ShowConsentBannerOnlyIfNeededAsync();

    Task ShowNativeConsentOnlyIfNeededAsync() => NativeConsentHandler.IsNativeConsentRequestNeeded
        ? NativeConsentHandler.ShowNativeConsentRequestAsync()
        : Task.CompletedTask;

    void SetConsentStatus(ConsentCategory category, bool isConsenting);

    /// <summary>Makes what was set final, and announces it.</summary>
    void SaveConsentSettings();
}

static class ConsentQueries
{
    /// <summary>False in a game that has no consent service.</summary>
    public static bool IsAllowed(this Toolbox tools, ConsentCategory category) =>
        tools.Find<IConsentManagementService>()?.HasUserGivenConsent(category) ?? false;

    /// <summary>Listens to both events that announce a change.</summary>
    public static void OnConsentChanged(this IEventsDispatcher events, Action apply)
    {
        events.AddListener<ConsentSettingsUpdatedEvent>(_ => apply());
        events.AddListener<NativeConsentStatusChangedEvent>(_ => apply());
    }
}
