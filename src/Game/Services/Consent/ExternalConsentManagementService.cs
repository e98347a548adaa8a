/*
 * Answers consent queries from an external platform, by vendor for categories and by id for
 * purposes, and leaves the asking to that platform's screens. InitializeAsync hooks up the
 * platform's events, starts it and waits for the first of ready, failure or timeout. Queries read
 * the platform's state afresh on each call, so they can still begin to answer if it gets ready
 * after the timeout. The Show methods share openScreen, which the hidden events complete.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Services.Consent;

/// <summary>Answers from what the consent platform knows. Until that is ready, everything is refused.</summary>
sealed class ExternalConsentManagementService(
    IConsentPlatform platform, ExternalConsentConfiguration configuration, INativeConsentHandler native)
    : GameService, IConsentManagementService
{
    public const string AllPartners = "all";
    const double InitializationTimeout = 10;

    readonly OrderedDictionary<ConsentCategory, IReadOnlyList<string>> vendorIds = configuration.VendorIdsByCategory();
    /// <summary>
    /// Set only while a screen is open; its task is what callers of the Show methods wait for.
    /// </summary>
    TaskCompletionSource? openScreen;

    public INativeConsentHandler NativeConsentHandler => native;

    public bool IsPrivate { get; init; }

    public bool HasSavedConsentSettings => platform.IsReady && !platform.ShouldUserStatusBeCollected;

    public async Task<bool> InitializeAsync()
    {
        var started = new TaskCompletionSource<bool>();
        var changes = new ConsentEventHandler(Events, this);
        // Subscribed before Initialize, so that an answer raised inside that call isn't missed.
        // The first answer wins, because TrySetResult ignores later ones.
        platform.Ready += () => started.TrySetResult(true);
        platform.Failed += () => started.TrySetResult(false);
        platform.NoticeHidden += OnScreenHidden;
        platform.PreferencesHidden += OnScreenHidden;
        try
        {
            platform.Initialize(configuration.ApiKey, configuration.NoticeId);
        }
        catch (Exception exception)
        {
            started.TrySetResult(false);
            Log.Error<ExternalConsentManagementService>(
                $"{platform.Name} initialization threw an exception: {exception.Message}");
        }
        platform.ConsentChanged += changes.ScheduleConsentChangedHandling;
        Get<IUpdateService>().AddUpdateCallback(changes, UpdateType.EverySecond);
        Loop.Quitting.Register(() => changes.OnUpdate(0)); // A withdrawal in the last second still deletes.

        if (await Loop.EndsWithinAsync(InitializationTimeout, started.Task)) return await started.Task;
        Log.Warning<ExternalConsentManagementService>(
            $"{platform.Name} initialization timed out! Continuing without consent settings.");
        return false;
    }

    public bool HasUserGivenConsent(ConsentCategory category, out IReadOnlyList<string> rejectedVendors)
    {
        rejectedVendors = [];
        if (!platform.IsReady) return false;
        if (!platform.IsConsentRequired) return true;
        // The configuration lists no vendors for None and StrictlyNecessary, so those end here
        // with a warning and a refusal.
        if (!vendorIds.TryGetValue(category, out var vendors))
        {
            WarnOfMissing(category);
            return false;
        }

        var enabled = platform.UserStatus.EnabledVendorIds;
        string[] rejected = [.. vendors.Where(vendor => !enabled.Contains(vendor))];
        // A category is allowed only if all its vendors are enabled. With vendors A and B and only
        // A enabled, the result is [B]; with neither enabled it is ["all"]. An empty vendor list
        // also gives ["all"], since 0 equals 0, and so counts as refused.
        rejectedVendors = rejected.Length == vendors.Count ? [AllPartners] : rejected;
        return rejectedVendors.Count == 0;
    }

    public bool HasUserGivenConsentForPurpose(string purposeId) =>
        platform.IsReady && platform.UserStatus.EnabledPurposeIds.Contains(purposeId);

    public void ResetConsentStatus()
    {
        if (platform.IsReady) platform.Reset();
    }

    public Task ShowConsentBannerAsync() =>
        platform.IsReady && !IsPrivate ? ShowAsync(platform.ShowPreferences) : Task.CompletedTask;

    public Task ShowConsentBannerOnlyIfNeededAsync() =>
        HasSavedConsentSettings ? Task.CompletedTask : ShowAsync(platform.SetUpUi);

    /// <summary>Does nothing: the platform's screens own the decision.</summary>
    public void SetConsentStatus(ConsentCategory category, bool isConsenting) { }

    /// <inheritdoc cref="SetConsentStatus"/>
    public void SaveConsentSettings() { }

    /// <summary>One screen is open at a time. Whoever asks for another waits for that one.</summary>
    Task ShowAsync(Action show)
    {
        if (openScreen is not null) return openScreen.Task;
        // The local copy is needed because show may raise a hidden event before it returns. That
        // clears the field, but the caller still gets the finished task.
        var screen = openScreen = new();
        try
        {
            show();
        }
        catch
        {
            // Releases whoever waits for this screen and clears the field; otherwise no later
            // screen could open.
            OnScreenHidden();
            throw;
        }
        return screen.Task;
    }

    /// <summary>
    /// Clears the field before completing the task, since a continuation may run inside SetResult
    /// and open the next screen. A second hidden event finds null and does nothing.
    /// </summary>
    void OnScreenHidden()
    {
        var screen = openScreen;
        openScreen = null;
        screen?.SetResult();
    }

    void WarnOfMissing(ConsentCategory category)
    {
        var entries = vendorIds.Select(entry =>
            $"Category: {entry.Key}, Vendor Ids: \n{string.Concat(entry.Value.Select(id => $"{id} | "))}");
        Log.Warning<ExternalConsentManagementService>(
            $"Could not find category {category} in vendor id map!Current map:\n{string.Join('\n', entries)}");
    }
}
