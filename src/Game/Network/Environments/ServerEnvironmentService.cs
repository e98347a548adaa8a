using System.Diagnostics.CodeAnalysis;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <param name="gateway">Our own server may still be starting.</param>
sealed class ServerEnvironmentService(Task<Uri> gateway, int numericVersion) : IServerEnvironmentService
{
    public const string
        Develop = "integration-1", Staging = "staging-1", Production = "production", Feature = "feature-1";

    static readonly string[] BuiltInIds = [Develop, Staging, Production, Feature];
    static readonly Uri UsualGateway = new("http://127.0.0.1:8080");

    IReadOnlyList<ServerEnvironmentData> available = [];
    string selectedId = "";

    public bool IsApprovalEnvironment { get; private set; }

    public Uri Gateway => gateway.IsCompletedSuccessfully ? gateway.Result : UsualGateway;

    public string GatewayEndpointAllEnvironmentsUrl => new Uri(Gateway, "public/environment/all").AbsoluteUri;

    public string BlogVersionCheckUrl => new Uri(Gateway, "news/version").AbsoluteUri;

    /// <summary>Whether a custom server can have this name.</summary>
    public static bool IsHost(string text) =>
        Uri.CheckHostName(text) is UriHostNameType.Dns or UriHostNameType.IPv4;

    public void SetAvailableEnvironments(IReadOnlyList<ServerEnvironmentData> environments) => available = environments;

    public void SetEnvironmentsToDefault() => available = [.. BuiltInIds.Select(BuiltIn)];

    public void SetCurrentSelectedEnvironment(string id, bool isApprovalEnvironment)
    {
        selectedId = id;
        IsApprovalEnvironment = isApprovalEnvironment;
    }

    public IReadOnlyList<ServerEnvironmentData> GetAllServerEnvironments() =>
        available is [] ? [.. BuiltInIds.Select(BuiltIn)] : available;

    public bool TryGetCurrentSelectedEnvironment([NotNullWhen(true)] out ServerEnvironmentData? environment) =>
        (environment = Find(selectedId)) is not null;

    public ServerEnvironmentData GetCurrentSelectedEnvironment() => Find(selectedId) ?? (
        selectedId == "" ? BuiltIn(Production)
        : BuiltInIds.Contains(selectedId) ? BuiltIn(selectedId)
        : Custom(selectedId));

    public ServerEnvironmentData GetTargetEnvironment(string id, out bool isRedirectedToApproval)
    {
        var listed = Find(id);
        var approval = listed is { AndroidApprovalVersion: > 0 and var version } && version == numericVersion
            ? Find(Staging)
            : null;
        isRedirectedToApproval = approval is not null;
        return approval ?? listed ?? BuiltIn(Production);
    }

    public ServerEnvironmentStatusInfo GetPlatformDependentServerStatusInfo(ServerEnvironmentData environment) =>
        new(environment.AndroidMinVersion, environment.AndroidMaintenance, environment.AndroidApprovalVersion);

    ServerEnvironmentData? Find(string id) => available.FirstOrDefault(environment => environment.Id == id);

    /// <summary>Our server is its own gateway, so all built-in environments lie there.</summary>
    ServerEnvironmentData BuiltIn(string id)
    {
        var web = Gateway.GetLeftPart(UriPartial.Authority);
        var socket = $"{(Gateway.Scheme == Uri.UriSchemeHttps ? "wss" : "ws")}://{Gateway.Authority}";
        return new()
        {
            Id = id,
            GameEndpoint = $"{socket}/game",
            AuthenticationEndpoint = web,
            NotificationEndpoint = $"{socket}/notification",
            HighscoreEndpoint = web,
        };
    }

    /// <summary>Tokens travel unencrypted only within this machine.</summary>
    static ServerEnvironmentData Custom(string host)
    {
        if (!IsHost(host))
            throw new UriFormatException($"\"{host}\" is neither an environment nor a host name.");
        var (socket, web) = new Uri($"http://{host}").IsLoopback ? ("ws", "http") : ("wss", "https");
        return new()
        {
            Id = "custom",
            GameEndpoint = $"{socket}://{host}:8080",
            AuthenticationEndpoint = $"{web}://{host}:8081",
            NotificationEndpoint = $"{socket}://{host}:8082",
            HighscoreEndpoint = $"{web}://{host}:8083",
        };
    }
}
