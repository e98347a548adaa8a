using System.Text.Json.Serialization;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Tells who the server is to those who come by nothing but a name.</summary>
sealed class Identity(ServerOptions options) : Feature
{
    const int MaxChallengeLength = 64;

    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        if (options.Certificate is { } own)
            routes.MapGet("/public/identity/{host}/{challenge}", context => Prove(context, own));
    }

    /// <summary>Only for names that an authority or the host confirms: another may be somebody's in between.</summary>
    Task Prove(HttpContext context, ServerCertificate own)
    {
        var host = (string)context.GetRouteValue("host")!;
        var challenge = (string)context.GetRouteValue("challenge")!;
        var isOurs = challenge.Length <= MaxChallengeLength
            && (host == options.Proxy?.Uri.Host || options.NamedCertificate?.IsFor(host) == true);
        return context.Response.WriteAsJsonAsync(
            new(Convert.ToBase64String(own.Certificate.RawData),
                isOurs ? ServerProof.Sign(own.Certificate, host, challenge) : ""),
            IdentityJson.Default.ServerProof);
    }
}

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(ServerProof))]
sealed partial class IdentityJson : JsonSerializerContext;
