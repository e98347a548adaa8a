using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Lets developers ban their own player, to test the client's reaction.</summary>
sealed class BanFeature(ServerOptions options, Turns turns, Players players, Sessions sessions, Tokens tokens) : Feature
{
    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        if (options.DeveloperMode)
            routes.MapPost("/developer/ban", Ban);
    }

    async Task Ban(HttpContext context)
    {
        await tokens.Require(context);
        await turns.Take(() =>
        {
            var player = tokens.PlayerOf(context);
            players[player].Profile.IsBanned = true;
            sessions.Close(player, "player banned");
        });
    }
}
