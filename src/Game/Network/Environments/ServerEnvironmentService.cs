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

    const string CustomId = "custom";

    static readonly string[] BuiltInIds = [Develop, Staging, Production, Feature];
    static readonly ServerAddress UsualGateway = new(new("http://127.0.0.1:8080"));

    IReadOnlyList<ServerEnvironmentData> available = [];
    string selectedId = "";

    public bool IsApprovalEnvironment { get; private set; }

    public ServerAddress Server => IsCustom ? CustomServer(selectedId) : GatewayServer;

    public Uri Gateway => GatewayServer.Uri;

    public string GatewayEndpointAllEnvironmentsUrl => new Uri(Gateway, "public/environment/all").AbsoluteUri;

    public string BlogVersionCheckUrl => new Uri(Gateway, "news/version").AbsoluteUri;

    ServerAddress GatewayServer => gateway.IsCompletedSuccessfully ? gateway.Result : UsualGateway;

    bool IsCustom => selectedId != "" && Find(selectedId) is null && !BuiltInIds.Contains(selectedId);

    /// <summary>Whether a custom server can be called this.</summary>
    public static bool IsServer(string text) => IsHost(text) || ServerAddress.TryParse(text, out _);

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
    ServerEnvironmentData BuiltIn(string id) => At(GatewayServer.Uri, id);

    static ServerEnvironmentData At(Uri server, string id)
    {
        var web = server.GetLeftPart(UriPartial.Authority);
        var socket = $"{(server.Scheme == Uri.UriSchemeHttps ? "wss" : "ws")}://{server.Authority}";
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
    static ServerAddress CustomServer(string text) =>
        ServerAddress.TryParse(text, out var address) ? address
        : IsHost(text) ? new(new($"{(new Uri($"http://{text}").IsLoopback ? "http" : "https")}://{text}:8080"))
        : throw new UriFormatException($"\"{text}\" is neither an environment nor a server.");

    /// <summary>A server that is known by its host alone has the usual ports.</summary>
    static ServerEnvironmentData Custom(string text)
    {
        var server = CustomServer(text).Uri;
        if (!IsHost(text)) return At(server, CustomId);

        var (host, web) = (server.Host, server.Scheme);
        var socket = web == Uri.UriSchemeHttps ? "wss" : "ws";
        return new()
        {
            Id = CustomId,
            GameEndpoint = $"{socket}://{host}:8080",
            AuthenticationEndpoint = $"{web}://{host}:8081",
            NotificationEndpoint = $"{socket}://{host}:8082",
            HighscoreEndpoint = $"{web}://{host}:8083",
        };
    }
}
