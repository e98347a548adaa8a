namespace Kestrel.Tidewood.Game.Services.Cloud;

enum CloudDependencyStatus { Available, Unavailable }

/// <param name="WasOpened">Whether the player came to the game by its notification.</param>
sealed record PushMessage(IReadOnlyDictionary<string, string>? Data, bool WasOpened);

sealed record AnalyticsConsent(bool AdStorage, bool AdUserData, bool AdPersonalization, bool AnalyticsStorage);

/// <summary>Push messages, analytics and crash reports. It calls back on the game's thread.</summary>
interface ICloudProvider
{
    /// <summary>Given out where no real device stands behind it.</summary>
    const string PlaceholderToken = "StubToken";

    event Action<string> TokenReceived;
    event Action<PushMessage?> MessageReceived;

    string CrashUserId { set; }
    bool ReportsUncaughtExceptionsAsFatal { set; }
    bool IsTokenRegistrationOnInitEnabled { set; }
    bool IsAnalyticsCollectionEnabled { set; }
    bool IsCrashCollectionEnabled { set; }

    Task<CloudDependencyStatus> CheckAndFixDependenciesAsync();

    Task<string> RequestTokenAsync();

    void SetConsent(AnalyticsConsent consent);

    /// <summary>The player has withdrawn the consent.</summary>
    void DeleteRecords();

    void LogEvent(string name, IReadOnlyDictionary<string, object> parameters);

    void SetCrashKey(string key, string value);
}
