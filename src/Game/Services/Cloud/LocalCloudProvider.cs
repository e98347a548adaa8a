using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Services.Cloud;

/// <summary>
/// Writes analytics and crashes to a file in the player's folder. Its token is a random one, and push messages only
/// come from the developer console.
/// </summary>
sealed class LocalCloudProvider(RecordFile file) : GameService, ICloudProvider
{
    readonly string token = $"{Guid.NewGuid():N}";
    readonly Dictionary<string, object> crashKeys = [];

    public event Action<string>? TokenReceived;
    public event Action<PushMessage?>? MessageReceived;

    public LayerFault DependencyFault { get; set; }
    public LayerFault TokenFault { get; set; }
    public AnalyticsConsent? Consent { get; private set; }

    public string CrashUserId { set => crashKeys["userId"] = value; }
    public bool ReportsUncaughtExceptionsAsFatal { set => crashKeys["fatal"] = value; }
    public bool IsAnalyticsCollectionEnabled { get; set; }
    public bool IsCrashCollectionEnabled { get; set; }

    public bool IsTokenRegistrationOnInitEnabled
    {
        set
        {
            if (value && TokenFault == LayerFault.None) TokenReceived?.Invoke(token);
        }
    }

    public void Deliver(PushMessage? message) => MessageReceived?.Invoke(message);

    public Task<CloudDependencyStatus> CheckAndFixDependenciesAsync() =>
        DependencyFault.AnswerAsync(CloudDependencyStatus.Available, CloudDependencyStatus.Unavailable);

    public Task<string> RequestTokenAsync() => TokenFault.AnswerAsync(token, ICloudProvider.PlaceholderToken);

    public void SetConsent(AnalyticsConsent consent) => Consent = consent;

    public void DeleteRecords() => file.Delete();

    public void LogEvent(string name, IReadOnlyDictionary<string, object> parameters)
    {
        if (IsAnalyticsCollectionEnabled) file.Append(name, parameters);
    }

    /// <summary>The player has typed the name, so it stays out of the file.</summary>
    public void SetCrashKey(string key, string value)
    {
        if (key != CloudServicesService.PlayerNameKey) crashKeys[key] = value;
    }

    protected override void Initialize() => Log.AlsoTo(line =>
    {
        if (line.IsException) Loop.Post(() => ReportCrash(line));
    });

    /// <summary>Only the kind of exception: its message may quote anything.</summary>
    void ReportCrash(LogLine line)
    {
        if (!IsCrashCollectionEnabled) return;
        file.Append("crash", [new("source", line.Source), new("type", line.Text.Split(':', '\n')[0]), .. crashKeys]);
    }
}
