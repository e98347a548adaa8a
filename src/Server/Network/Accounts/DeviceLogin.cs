using System.Globalization;
using System.Text.Json;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Signs in by device id, which is the only secret.</summary>
/// <seealso cref="WhoIsWho"/>
sealed class DeviceLogin(
    ServerOptions options, Players players, Turns turns, Tokens tokens, Devices devices, WhoIsWho whoIsWho,
    Attempts attempts) : Feature
{
    const int MinIdLength = 16, MaxFormer = 8, MaxProofs = 100;

    /// <summary>
    /// Within a quarter of an hour: enough for a family or a classroom. This machine has no limit. Players read how
    /// long it takes.
    /// </summary>
    const int MaxNewPlayers = 40;

    public override void MapRoutes(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/authenticate/device", SignIn);
        routes.MapPost("/lookup/device", LookUp);
        routes.MapPost("/lookup/device/left", ListLeft);
        routes.MapPost("/link/device", Link);
    }

    /// <summary>In place of a password, a device may name one of the players whom it has left.</summary>
    async Task SignIn(HttpContext context)
    {
        var request = await Read(context);
        var device = devices.HashOf(request.Id);
        var caller = Caller.Of(context);
        var token = await turns.Take(() => tokens.Issue(
            request.Password != "" ? FindLeft(device, request.Password)
            : whoIsWho.IslandOf(device) ?? whoIsWho.Recognize(device, FormerOf(request, caller))
                ?? Create(device, caller, request),
            device));
        await context.Response.WriteAsJsonAsync(new(token), AccountJson.Default.TokenAnswer);
    }

    async Task LookUp(HttpContext context)
    {
        var device = devices.HashOf((await Read(context)).Id);
        var answer = await turns.Take(() =>
            whoIsWho.IslandOf(device) is { } player ? LookupAnswer.Of(players[player]) : new("Id_Is_Missing"));
        await context.Response.WriteAsJsonAsync(answer, AccountJson.Default.LookupAnswer);
    }

    async Task ListLeft(HttpContext context)
    {
        var device = devices.HashOf((await Read(context)).Id);
        var left = await turns.Take(() =>
            whoIsWho.LeftBy(device).Select(id => PlayerSummary.Of(players.Peek(id)!)).ToArray());
        await context.Response.WriteAsJsonAsync(left, AccountJson.Default.PlayerSummaryArray);
    }

    /// <summary>A new device would outlast a change of password, so a token alone can't add one.</summary>
    async Task Link(HttpContext context)
    {
        await tokens.Require(context);
        var device = devices.HashOf((await Read(context)).Id);
        await turns.Take(() =>
        {
            var player = tokens.PlayerOf(context);
            if (!whoIsWho.Opens(device, player) && !tokens.ProvesPassword(context))
                throw new Refused(StatusCode.InvalidData);
            whoIsWho.Enter(device, player);
        });
    }

    static async Task<Credentials> Read(HttpContext context) =>
        await context.Read(AccountJson.Default.Credentials) is { Id.Length: >= MinIdLength } request
            && request.Former.All(id => id is { Length: >= MinIdLength })
            ? request
            : throw new JsonException("This device id could be guessed.");

    /// <summary>A device that was never seen is a new player.</summary>
    long Create(byte[] device, Caller caller, Credentials request)
    {
        if (request.AsksFirst && whoIsWho.SignedOutFrom(device) is not null)
            throw new BadHttpRequestException("Signed out.", StatusCodes.Status401Unauthorized);
        if (request.HasIsland)
            throw new BadHttpRequestException("The island is gone.", StatusCodes.Status410Gone);
        TakeTry(nameof(Create), caller, MaxNewPlayers);
        var player = players.Create().Id;
        options.Journal($"Player {player} is new.");
        whoIsWho.Begin(device, player);
        return player;
    }

    /// <summary>
    /// To look a proof up takes a while, so that nobody may ask for many. Who can't be recognised for now has to wait:
    /// a new island would take the place of theirs.
    /// </summary>
    List<byte[]> FormerOf(Credentials request, Caller caller)
    {
        List<byte[]> former =
        [
            DeviceProof.Hash(request.Id),
            .. request.Former.Take(MaxFormer).SelectMany(id => new[] { devices.HashOf(id), DeviceProof.Hash(id) }),
        ];
        if (request.FormerProof == "")
            return former;
        TakeTry(nameof(FormerOf), caller, MaxProofs);
        if (devices.FindProven(request.FormerProof) is { } proven)
            former.Add(proven);
        return former;
    }

    void TakeTry(string what, Caller caller, int limit)
    {
        if (caller.Home is null || attempts.Take((what, caller), limit))
            return;
        if (attempts.Take((nameof(TakeTry), caller), 1)) // The host reads it once.
            options.Journal($"Too many newcomers from {caller.Home}: more have to wait for up to a quarter of an hour.");
        throw new BadHttpRequestException("Too many newcomers.", StatusCodes.Status429TooManyRequests);
    }

    long FindLeft(byte[] device, string player) =>
        long.TryParse(player, CultureInfo.InvariantCulture, out var id) && whoIsWho.Opens(device, id)
            ? id
            : throw new Refused(StatusCode.InvalidPlayerId);
}
