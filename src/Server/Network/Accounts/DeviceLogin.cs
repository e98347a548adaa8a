using System.Globalization;
using System.Text.Json;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>
/// Signs in by device id, which is the only secret. A device may be linked to another player, and can still sign in
/// as the players that it has left. Nothing else leads to a player who may be somebody else, so that nobody, whatever
/// they have lost, is taken for another.
/// </summary>
sealed class DeviceLogin(
    ServerOptions options, Database database, Players players, Turns turns, Tokens tokens, Devices devices,
    EmailAccounts accounts, Attempts attempts) : Feature
{
    const int MinIdLength = 16, MaxDevices = 32, MaxFormer = 8, MaxProofs = 100;

    /// <summary>Within a quarter of an hour: enough for a family or a classroom. This machine has no limit.</summary>
    const int MaxNewPlayers = 20;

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
        var token = await turns.Take(() =>
        {
            var player = request.Password != "" ? FindLeft(device, request.Password)
                : Owner(device) ?? TakeOver(device, FormerOf(request, caller))
                ?? TakeOver(device, devices.FindOwners(device))
                ?? Create(device, caller, request.AsksFirst);
            return tokens.Issue(player, isGuest: accounts.IsGuest(player, device) ?? true);
        });
        await context.Response.WriteAsJsonAsync(new(token), AccountJson.Default.TokenAnswer);
    }

    async Task LookUp(HttpContext context)
    {
        var device = devices.HashOf((await Read(context)).Id);
        var answer = await turns.Take(() =>
            Owner(device) is { } owner ? LookupAnswer.Of(players[owner]) : new("Id_Is_Missing"));
        await context.Response.WriteAsJsonAsync(answer, AccountJson.Default.LookupAnswer);
    }

    async Task ListLeft(HttpContext context)
    {
        var device = devices.HashOf((await Read(context)).Id);
        var left = await turns.Take(() => Left(device).Select(id => PlayerSummary.Of(players[id])).ToArray());
        await context.Response.WriteAsJsonAsync(left, AccountJson.Default.PlayerSummaryArray);
    }

    /// <summary>A new device would outlast a change of password, so a token alone can't add one.</summary>
    async Task Link(HttpContext context)
    {
        var player = await tokens.Require(context);
        var device = devices.HashOf((await Read(context)).Id);
        await turns.Take(() =>
        {
            if (!tokens.IsStillValid(context))
                throw new Refused(StatusCode.DisconnectJwtReplaced);
            var isKnown = Owner(device) == player || Left(device).Contains(player);
            if (!isKnown && !tokens.ProvesPassword(context))
                throw new Refused(StatusCode.InvalidData);
            Move(device, players[player].Id);
        });
    }

    static async Task<Credentials> Read(HttpContext context) =>
        await context.Read(AccountJson.Default.Credentials) is { Id.Length: >= MinIdLength } request
            && request.Former.All(id => id is { Length: >= MinIdLength })
            ? request
            : throw new JsonException("This device id could be guessed.");

    /// <summary>A device that was never seen is a new player.</summary>
    long Create(byte[] device, Caller caller, bool asksFirst)
    {
        if (asksFirst && accounts.SignedOutFrom(device) is not null)
            throw new BadHttpRequestException("Signed out.", StatusCodes.Status401Unauthorized);
        if (caller.Home is not null && !attempts.Take((nameof(Create), caller), MaxNewPlayers))
            throw new BadHttpRequestException("Too many new players.", StatusCodes.Status429TooManyRequests);

        var player = players.Create().Id;
        options.Journal($"Player {player} is new.");
        database.Change($"INSERT INTO login (kind, hash, player) VALUES ('device', {device}, {player})");
        return player;
    }

    /// <summary>To look a proof up takes a while, so that nobody may ask for many.</summary>
    List<byte[]> FormerOf(Credentials request, Caller caller)
    {
        List<byte[]> former =
        [
            DeviceProof.Hash(request.Id),
            .. request.Former.Take(MaxFormer).SelectMany(id => new[] { devices.HashOf(id), DeviceProof.Hash(id) }),
        ];
        if ((caller.Home is null || attempts.Take((nameof(FormerOf), caller), MaxProofs))
            && devices.FindProven(request.FormerProof) is { } proven)
            former.Add(proven);
        return former;
    }

    /// <summary>
    /// Others may know the former ids, so they end, and a copy of the game that still has one learns that it was signed
    /// out. Should they lead to several players, the device has left all but one.
    /// </summary>
    long? TakeOver(byte[] device, IEnumerable<byte[]> former)
    {
        foreach (var id in former)
        {
            var player = Owner(id);
            database.Change($"UPDATE OR IGNORE login SET hash = {device} WHERE hash = {id}");
            database.Change($"""
                INSERT OR IGNORE INTO left_player SELECT {device}, player FROM login WHERE hash = {id}
                AND player NOT IN (SELECT player FROM email_login UNION SELECT player FROM login WHERE hash = {device})
                """);
            database.Change($"UPDATE OR IGNORE left_player SET device = {device} WHERE device = {id}");
            database.Change($"UPDATE OR IGNORE signed_out_device SET device = {device} WHERE device = {id}");
            if (player is not null)
                accounts.SignOut(player.Value, id);
        }
        return Owner(device);
    }

    long FindLeft(byte[] device, string player) =>
        long.TryParse(player, CultureInfo.InvariantCulture, out var id) && Left(device).Contains(id)
            ? id
            : throw new Refused(StatusCode.InvalidPlayerId);

    /// <summary>A player with an e-mail login isn't kept for the device: others may use that device.</summary>
    void Move(byte[] device, long player)
    {
        var others = database.Read($"SELECT 1 FROM login WHERE player = {player} AND hash != {device}", _ => true);
        if (others.Count >= MaxDevices)
            throw new Refused(StatusCode.InvalidData);
        if (Owner(device) is { } owner && owner != player)
            database.Change($"""
                INSERT OR IGNORE INTO left_player
                SELECT {device}, {owner} WHERE {owner} NOT IN (SELECT player FROM email_login)
                """);
        database.Change($"DELETE FROM left_player WHERE device = {device} AND player = {player}");
        database.Change($"""
            INSERT INTO login (kind, hash, player, is_guest) VALUES ('device', {device}, {player}, TRUE)
            ON CONFLICT DO UPDATE SET is_guest = is_guest OR player != excluded.player, player = excluded.player
            """);
    }

    long? Owner(byte[] device) =>
        database.Read($"SELECT player FROM login WHERE kind = 'device' AND hash = {device}", row => row.GetInt64(0))
            is [var owner] ? owner : null;

    List<long> Left(byte[] device) =>
        database.Read($"SELECT player FROM left_player WHERE device = {device}", row => row.GetInt64(0));
}
