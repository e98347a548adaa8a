using System.Diagnostics.CodeAnalysis;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <param name="gateway">Our own server may still be starting.</param>
sealed class ServerEnvironmentService(Task<ServerAddress> gateway, int numericVersion) : IServerEnvironmentService
{
    public const string
        Develop = "integration-1", Staging = "staging-1", Production = "production", Feature = "feature-1";

    static readonly string[] BuiltInIds = [Develop, Staging, Production, Feature];
    static readonly ServerAddress UsualGateway = new(new("http://127.0.0.1:8080"));

    IReadOnlyList<ServerEnvironmentData> available = [];
    string selectedId = "";
    ServerAddress? typedGateway;

    public bool IsApprovalEnvironment { get; private set; }

    public ServerAddress Server => IsCustom ? CustomServer(selectedId) : GatewayServer;

    public Uri Gateway => GatewayServer.Uri;

    public string GatewayEndpointAllEnvironmentsUrl => new Uri(Gateway, "public/environment/all").AbsoluteUri;

    public string BlogVersionCheckUrl => new Uri(Gateway, "news/version").AbsoluteUri;

    ServerAddress GatewayServer => typedGateway ?? (gateway.IsCompletedSuccessfully ? gateway.Result : UsualGateway);

    bool IsCustom => selectedId != "" && Find(selectedId) is null && !BuiltInIds.Contains(selectedId);

    /// <summary>Whether a server can be called this: by its host, or by the address that it shows.</summary>
    public static bool IsServer(string text) => IsHost(text) || ServerAddress.TryParse(text, out _);

    public void SetAvailableEnvironments(IReadOnlyList<ServerEnvironmentData> environments) => available = environments;

    public void SetEnvironmentsToDefault() => available = [.. BuiltInIds.Select(BuiltIn)];

    public void SetCurrentSelectedEnvironment(string id, bool isApprovalEnvironment)
    {
        var former = GatewayServer; // Its list says nothing of another's environments.
        selectedId = ServerAddress.TryParse(id, out typedGateway) ? Production : id;
        if (GatewayServer != former) available = [];
        IsApprovalEnvironment = isApprovalEnvironment;
    }

    public void Identify(ServerAddress server)
    {
        if (server != GatewayServer) available = [];
        typedGateway = server;
    }

    public IReadOnlyList<ServerEnvironmentData> GetAllServerEnvironments() =>
        available is [] ? [.. BuiltInIds.Select(BuiltIn)] : available;

    public bool TryGetCurrentSelectedEnvironment([NotNullWhen(true)] out ServerEnvironmentData? environment) =>
        (environment = Find(selectedId)) is not null;

    public ServerEnvironmentData GetCurrentSelectedEnvironment() => Find(selectedId) ?? (
        IsCustom ? Custom(selectedId) : BuiltIn(selectedId == "" ? Production : selectedId));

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

    public bool Accepts(Uri address, X509Certificate? certificate, SslPolicyErrors errors)
    {
        var server = Server.Includes(address) ? Server : GatewayServer.Includes(address) ? GatewayServer : new(address);
        return server.Accepts(certificate, errors);
    }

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

    static bool IsHost(string text) => Uri.CheckHostName(text) is UriHostNameType.Dns or UriHostNameType.IPv4;

    /// <summary>Tokens travel unencrypted only within this machine.</summary>
    static ServerAddress CustomServer(string host) => IsHost(host)
        ? new(new($"{(new Uri($"http://{host}").IsLoopback ? "http" : "https")}://{host}:8080"))
        : throw new UriFormatException($"\"{host}\" is neither an environment nor a host name.");

    static ServerEnvironmentData Custom(string host)
    {
        var web = CustomServer(host).Uri.Scheme;
        var socket = web == Uri.UriSchemeHttps ? "wss" : "ws";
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
