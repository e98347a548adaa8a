using System.Globalization;
using System.Security.Cryptography;
using System.Text;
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
/// as the players that it has left.
/// </summary>
sealed class DeviceLogin(
    ServerOptions options, Database database, Players players, Turns turns, Tokens tokens, EmailAccounts accounts,
    Attempts attempts) : Feature
{
    const int MinIdLength = 16, MaxDevices = 32;

    /// <summary>Within a quarter of an hour: enough for a family or a classroom. This machine has no limit.</summary>
    const int MaxNewPlayers = 20;

    /// <summary>As the database knows a device.</summary>
    public static byte[] Hash(string device) => SHA256.HashData(Encoding.UTF8.GetBytes(device));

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
        var (device, left) = await Read(context);
        var caller = Caller.Of(context);
        var token = await turns.Take(() =>
        {
            var player = left == "" ? FindOrCreate(device, caller) : FindLeft(device, left);
            return tokens.Issue(player, isGuest: accounts.IsGuest(player, device) ?? true);
        });
        await context.Response.WriteAsJsonAsync(new(token), AccountJson.Default.TokenAnswer);
    }

    async Task LookUp(HttpContext context)
    {
        var (device, _) = await Read(context);
        var answer = await turns.Take(() =>
            Owner(device) is { } owner ? LookupAnswer.Of(players[owner]) : new("Id_Is_Missing"));
        await context.Response.WriteAsJsonAsync(answer, AccountJson.Default.LookupAnswer);
    }

    async Task ListLeft(HttpContext context)
    {
        var (device, _) = await Read(context);
        var left = await turns.Take(() => Left(device).Select(id => PlayerSummary.Of(players[id])).ToArray());
        await context.Response.WriteAsJsonAsync(left, AccountJson.Default.PlayerSummaryArray);
    }

    /// <summary>A new device would outlast a change of password, so a token alone can't add one.</summary>
    async Task Link(HttpContext context)
    {
        var player = await tokens.Require(context);
        var (device, _) = await Read(context);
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

    static async Task<(byte[] Device, string Password)> Read(HttpContext context)
    {
        var request = await context.Read(AccountJson.Default.Credentials);
        return request.Id.Length < MinIdLength
            ? throw new JsonException("This device id could be guessed.")
            : (Hash(request.Id), request.Password);
    }

    /// <summary>A device that was never seen is a new player.</summary>
    long FindOrCreate(byte[] device, Caller caller)
    {
        if (Owner(device) is { } owner)
            return owner;
        if (caller.Home is not null && !attempts.Take((nameof(FindOrCreate), caller), MaxNewPlayers))
            throw new BadHttpRequestException("Too many new players.", StatusCodes.Status429TooManyRequests);

        var isOwners = options.OwnersDevice() is { } known && Hash(known).SequenceEqual(device);
        var player = (isOwners ? FindFirst() : null) ?? players.Create().Id;
        database.Change($"INSERT INTO login (kind, hash, player) VALUES ('device', {device}, {player})");
        return player;
    }

    /// <summary>Of all who can sign in.</summary>
    long? FindFirst() => database.Read(
        $"SELECT player FROM login UNION SELECT player FROM email_login ORDER BY player LIMIT 1",
        row => row.GetInt64(0)) is [var first] ? first : null;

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
