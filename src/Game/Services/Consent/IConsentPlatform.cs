namespace Kestrel.Tidewood.Game.Services.Consent;

sealed record ConsentUserStatus(
    IReadOnlySet<string> EnabledVendorIds, IReadOnlySet<string> DisabledVendorIds,
    IReadOnlySet<string> EnabledPurposeIds);

/// <summary>Whoever asks the player for consent with screens of their own, and keeps the answers by partner.</summary>
interface IConsentPlatform
{
    event Action Ready, Failed, ConsentChanged, NoticeHidden, PreferencesHidden;

    string Name { get; }
    bool IsReady { get; }
    bool IsConsentRequired { get; }
    bool ShouldUserStatusBeCollected { get; }
    ConsentUserStatus UserStatus { get; }

    void Initialize(string apiKey, string noticeId);

    void Reset();

    /// <summary>Shows the notice, if it is needed.</summary>
    void SetUpUi();

    void ShowPreferences();
}

/// <summary>The game's account with the consent platform, and the ids of its partners there.</summary>
sealed record ExternalConsentConfiguration
{
    public string ApiKey { get; init; } = "";
    public string NoticeId { get; init; } = "";
    public string DirectVideoId { get; init; } = "direct-video";

    /// <summary>The vendor that ad storage is asked for.</summary>
    public string GoogleId { get; init; } = "ad-storage";

    public string CloudServicesId { get; init; } = "cloud-services";
    public string PublisherId { get; init; } = "publisher";
    public IReadOnlyList<string> AttributionPartnerVendorIds { get; init; } = ["attribution"];
    public IReadOnlyList<string> AdNetworkVendorIds { get; init; } = ["ad-network"];
    public IReadOnlyList<string> SocialMediaVendorIds { get; init; } = ["social-media"];

    /// <summary>The purpose that goes with the operating system's own question, where there is one.</summary>
    public string PurposeForAttPopup { get; init; } = "";

    public OrderedDictionary<ConsentCategory, IReadOnlyList<string>> VendorIdsByCategory() => new()
    {
        [ConsentCategory.Attribution] = AttributionPartnerVendorIds,
        [ConsentCategory.CloudServicesAnalytics] = [CloudServicesId],
        [ConsentCategory.CloudServicesAdStorage] = [GoogleId],
        [ConsentCategory.AdNetwork] = AdNetworkVendorIds,
        [ConsentCategory.DirectVideo] = [DirectVideoId],
        [ConsentCategory.Performance] = [PublisherId],
        [ConsentCategory.SocialMedia] = SocialMediaVendorIds,
    };
}
