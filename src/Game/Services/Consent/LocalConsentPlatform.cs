/*
 * Acts as a consent platform by wrapping a ConsentManagementService of its own, Choices, and
 * translating its category answers into vendor and purpose sets. Saving or resetting a decision
 * there comes out as ConsentChanged. The screens are the game's dialogs, run in the background,
 * and the matching hidden event reports their end.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Services.Consent;

/// <summary>The consent platform of a desktop: the game's own dialogs, and the choices saved on this machine.</summary>
sealed class LocalConsentPlatform : IConsentPlatform
{
    readonly ExternalConsentConfiguration configuration;

    public LocalConsentPlatform(
        ExternalConsentConfiguration configuration, ISaveService saved, IUiStackingService views)
    {
        this.configuration = configuration;
        // A dispatcher of its own keeps the event sent by Choices from going straight to the
        // game's listeners; it leaves here only as ConsentChanged.
        var changes = new EventsDispatcher();
        changes.AddListener<ConsentSettingsUpdatedEvent>(_ => ConsentChanged?.Invoke());
        Choices = new ConsentManagementService(saved, changes, views, new DefaultNativeConsentHandler());
    }

    public event Action? Ready, Failed, ConsentChanged, NoticeHidden, PreferencesHidden;

    public IConsentManagementService Choices { get; }

    /// <summary>How its start ends.</summary>
    public LayerFault Fault { get; set; }

    public string Name => "Local consent";
    public bool IsReady { get; private set; }
    public bool IsConsentRequired => true;
    public bool ShouldUserStatusBeCollected => !Choices.HasSavedConsentSettings;

    /// <summary>
    /// Worked out anew on each read. A refused Performance puts the PublisherId among the disabled
    /// vendors, and without a saved decision every configured vendor is there. If all categories
    /// agree, the lookup gives an empty sequence for the other side.
    /// </summary>
    public ConsentUserStatus UserStatus
    {
        get
        {
            var vendors = configuration.VendorIdsByCategory().ToLookup(entry => Choices.HasUserGivenConsent(entry.Key));
            return new(
                vendors[true].SelectMany(entry => entry.Value).ToHashSet(),
                vendors[false].SelectMany(entry => entry.Value).ToHashSet(),
                ConsentManagementService.AllCategoryIds.Where(Choices.HasUserGivenConsentForPurpose).ToHashSet());
        }
    }

    /// <summary>
    /// Neither argument is read. IsReady is set before Ready is raised, so listeners can query at
    /// once. Failed is passed as it stands now, so its listeners must subscribe before this call.
    /// </summary>
    public void Initialize(string apiKey, string noticeId) => Fault.Answer(
        succeed: () =>
        {
            IsReady = true;
            Ready?.Invoke();
        },
        fail: Failed);

    public void Reset() => Choices.ResetConsentStatus();

    public void SetUpUi() => Show(Choices.ShowConsentBannerOnlyIfNeededAsync, () => NoticeHidden?.Invoke());

    public void ShowPreferences() => Show(Choices.ShowConsentBannerAsync, () => PreferencesHidden?.Invoke());

    static void Show(Func<Task> screen, Action hidden) => Guard.InBackground(async () =>
    {
        try
        {
            await screen();
        }
        finally
        {
            // Raised even if the screen throws or had nothing to show, because
            // ExternalConsentManagementService waits for this event to finish its task.
            hidden();
        }
    });
}
