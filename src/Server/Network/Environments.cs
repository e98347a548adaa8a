using System.Text.Json.Serialization;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Tells a client the addresses of the services, which are all this server's.</summary>
sealed class Environments(ServerOptions options) : Feature
{
    readonly string edition = Edition.Of(options.Design.Fingerprint);

    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/public/environment/all", ListEnvironments);
        routes.MapGet("/public/clientVersion/{version}", DescribeVersion);
    }

    /// <summary>By the way that the client has come: a proxy may encrypt, or lend the server its name.</summary>
    Task ListEnvironments(HttpContext context)
    {
        var host = context.Request.Host;
        var (web, socket) = context.Request.IsHttps ? ("https", "wss") : ("http", "ws");
        return context.Response.WriteAsJsonAsync(new([new()
        {
            GameEndpoint = $"{socket}://{host}/game",
            NotificationEndpoint = $"{socket}://{host}/notification",
            AuthenticationEndpoint = $"{web}://{host}",
            HighscoreEndpoint = $"{web}://{host}",
            AndroidMinVersion = options.Version,
            ServerVersion = options.Version,
            ServerEdition = edition,
        }]), EnvironmentJson.Default.EnvironmentList);
    }

    /// <summary>Assets ship with the game, so their version is the client's.</summary>
    static Task DescribeVersion(HttpContext context)
    {
        var version = (string)context.GetRouteValue("version")!;
        return context.Response.WriteAsJsonAsync(new(new(version, version)), EnvironmentJson.Default.VersionAnswer);
    }
}

sealed record EnvironmentList(ServerEnvironment[] ServerEnvironments);

sealed record ServerEnvironment
{
    public string Id { get; init; } = "production";
    public required string GameEndpoint { get; init; }
    public required string AuthenticationEndpoint { get; init; }
    public required string NotificationEndpoint { get; init; }
    public required string HighscoreEndpoint { get; init; }
    public string AssetEndpoint { get; init; } = "";
    public string CommunityEndpoint { get; init; } = "";
    public bool AndroidMaintenance { get; init; }
    public int AndroidMinVersion { get; init; }
    public int AndroidApprovalVersion { get; init; }
    public int ServerVersion { get; init; }
    public string ServerEdition { get; init; } = "";
}

sealed record VersionAnswer(ClientVersion ClientVersion);

sealed record ClientVersion(string Id, string AssetVersion);

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(EnvironmentList))]
[JsonSerializable(typeof(VersionAnswer))]
sealed partial class EnvironmentJson : JsonSerializerContext;
