/*
 * Decides which server the game talks to, and which endpoints and version limits count there. The
 * chosen server determines the gateway, and the list of environments belongs to one gateway. So
 * each change of the chosen server goes through Choose, which drops a list from another gateway.
 * Where the list has no match, GetCurrentSelectedEnvironment and GetTargetEnvironment build
 * endpoints from the gateway's address.
 */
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
    ServerAddress? chosen;

    public bool IsApprovalEnvironment { get; private set; }

    public ServerAddress Server => chosen ?? GivenServer;

    public Uri Gateway => GatewayServer.Uri;

    public string GatewayEndpointAllEnvironmentsUrl => new Uri(Gateway, "public/environment/all").AbsoluteUri;

    public string BlogVersionCheckUrl => new Uri(Gateway, "news/version").AbsoluteUri;

    /// <summary>
    /// Nobody waits here: while the task runs, or if it failed, the usual gateway stands in. Each
    /// read asks again, so the address can change once the task completes.
    /// </summary>
    ServerAddress GivenServer => gateway.IsCompletedSuccessfully ? gateway.Result : UsualGateway;

    /// <summary>With its usual ports, a server needs no gateway.</summary>
    ServerAddress GatewayServer => chosen is { HasUsualPorts: false } ? chosen : GivenServer;

    public void SetAvailableEnvironments(IReadOnlyList<ServerEnvironmentData> environments) => available = environments;

    /// <summary>
    /// Works the endpoints out once, from the gateway of this moment, whereas
    /// GetAllServerEnvironments builds them on each call while the list is empty.
    /// </summary>
    public void SetEnvironmentsToDefault() => available = [.. BuiltInIds.Select(BuiltIn)];

    public void SetCurrentSelectedEnvironment(string id, bool isApprovalEnvironment)
    {
        Choose(null);
        selectedId = id;
        IsApprovalEnvironment = isApprovalEnvironment;
    }

    public void ChooseServer(ServerAddress server)
    {
        // This comes first because it resets the chosen server to null; afterwards it would undo
        // the choice.
        SetCurrentSelectedEnvironment(Production, isApprovalEnvironment: false);
        Choose(server);
    }

    public void Identify(ServerAddress server) => Choose(server);

    public IReadOnlyList<ServerEnvironmentData> GetAllServerEnvironments() =>
        available is [] ? [.. BuiltInIds.Select(BuiltIn)] : available;

    public bool TryGetCurrentSelectedEnvironment([NotNullWhen(true)] out ServerEnvironmentData? environment) =>
        (environment = chosen is { HasUsualPorts: true } ? null : Find(selectedId)) is not null;

    /// <summary>
    /// An id that isn't listed still gets endpoints, but its version limits are 0 and its
    /// maintenance flag is false.
    /// </summary>
    public ServerEnvironmentData GetCurrentSelectedEnvironment() =>
        chosen is { HasUsualPorts: true } ? Custom(chosen.Uri)
        : Find(selectedId) ?? BuiltIn(selectedId == "" ? Production : selectedId);

    public ServerEnvironmentData GetTargetEnvironment(string id, out bool isRedirectedToApproval)
    {
        var listed = Find(id);
        // If the game is 120 and the listed approval version is 120, Staging is taken, but only if
        // it is listed too. Otherwise the listed environment stays and the flag is false. An
        // approval version of 0 matches no game.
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
        // The two differ when the chosen server has its usual ports, since the list then still
        // comes from the given gateway. Any other address is judged by itself alone.
        var server = Server.Includes(address) ? Server : GatewayServer.Includes(address) ? GatewayServer : new(address);
        return server.Accepts(certificate, errors);
    }

    ServerEnvironmentData? Find(string id) => available.FirstOrDefault(environment => environment.Id == id);

    /// <summary>Our server is its own gateway, so all built-in environments lie there.</summary>
    ServerEnvironmentData BuiltIn(string id)
    {
        var web = Gateway.GetLeftPart(UriPartial.Authority);
        // Authority keeps a port that isn't the scheme's default: http on port 8080 becomes ws on
        // port 8080.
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

    static ServerEnvironmentData Custom(Uri server)
    {
        // Host leaves the port out, as each service has its own.
        var (web, host) = (server.Scheme, server.Host);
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

    /// <summary>What one gateway lists says nothing of another's environments.</summary>
    void Choose(ServerAddress? server)
    {
        var former = GatewayServer;
        chosen = server;
        // Compares gateways, not choices: going from no choice to a server with its usual ports
        // keeps the list.
        if (GatewayServer != former) available = [];
    }
}
