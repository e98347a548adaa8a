namespace Kestrel.Tidewood.Game.Services.Consent;

// What the consent screens say. Texts are given by their keys.

/// <param name="BannerNoticeText">With a title and a text below it.</param>
sealed record ConsentBannerData(string BannerNoticeText, string ManageMySettingsText, string AcceptAllText);

sealed record ConsentManagePreferencesData(
    string TitleText, string DescriptionText, IReadOnlyList<ConsentPreferenceGroupData> ConsentPreferenceGroups,
    string SavePreferencesButtonText, string AcceptAllButtonText, string RejectAllButtonText, bool ShowRejectAllButton);

/// <summary>For a native consent handler: the message that a feature needs consent.</summary>
sealed record NotAvailableWithoutConsentData(
    string MessageLocalizationKey, string SettingsButtonLocalizationKey, string NotNowButtonLocalizationKey);

/// <summary>One row of the preferences.</summary>
sealed record ConsentPreferenceGroupData(
    ConsentCategory Category, string Icon, string GroupName, string GroupDescription)
{
    public bool ShowInPopup { get; init; } = true;
    public int Order { get; init; }
    public bool HasConsentOptOut { get; init; } = true;

    // The rest of what a consent platform tells about a group. The game's own dialog shows none of it.
    public string ConsentGroupId { get; init; } = "";
    public string Parent { get; init; } = "";
    public bool ShowSubgroup { get; init; }
    public bool ShowSubgroupDescription { get; init; }
    public bool ShowSubgroupToggle { get; init; }
    public string GroupDescriptionOtt { get; init; } = "";
    public bool IsIabPurpose { get; init; }
    public IReadOnlyList<int> GeneraVendorsIds { get; init; } = [];
    public IReadOnlyList<ConsentFirstPartyCookieData> FirstPartyCookies { get; init; } = [];
    public IReadOnlyList<string> Hosts { get; init; } = [];
    public string PurposeId { get; init; } = "";
    public string CustomGroupId { get; init; } = "";
    public string GroupId { get; init; } = "";
    public string Status { get; init; } = "";
    public bool IsDntEnabled { get; init; }
    public string Type { get; init; } = "";
    public string DescriptionLegal { get; init; } = "";
    public bool HasLegIntOptOut { get; init; }
    public bool IsParent { get; init; }
    public int SortOrder { get; init; }
}

sealed record ConsentFirstPartyCookieData(string Name, string SdkId, string Description);
