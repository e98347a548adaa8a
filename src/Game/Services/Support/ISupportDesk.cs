using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Game.Services.Support;

/// <summary>The game's account with the support desk on one platform.</summary>
sealed record SupportDeskPlatformData(Platform Platform, string AppId = "", string DomainName = "");

/// <summary>When the desk offers to write to a person. Passed by name, as AFTER_VIEWING_FAQS.</summary>
enum ContactUs { Always, Never, AfterViewingFaqs, AfterFirstMessage }

/// <summary>Passed by name, in small letters.</summary>
enum SupportDeskCustomIssueFieldsType { Singleline, Multiline, Number, Checkbox, Dropdown, Date }

/// <summary>Questions and answers, and conversations with support. It calls back on the game's thread.</summary>
interface ISupportDesk
{
    /// <summary>With a name, and data that may be missing.</summary>
    event Action<string, IReadOnlyDictionary<string, object>?> EventOccurred;

    event Action<string> AuthenticationFailed;

    /// <summary>False if it doesn't run on this machine.</summary>
    bool IsAvailable { get; }

    void Install(string appId, string domainName, IReadOnlyDictionary<string, object> configuration);

    void Login(IReadOnlyDictionary<string, string> user);

    void Logout();

    void ShowFaqs(IReadOnlyDictionary<string, object> configuration);

    /// <summary>Answered by the event "receivedUnreadMessageCount".</summary>
    void RequestUnreadMessageCount();
}
