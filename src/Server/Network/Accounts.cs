using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Finds out which player a device or a person is, and gives a token for it.</summary>
sealed class Accounts(Database database, Players players, Features features, Turns turns, Tokens tokens) : Feature
{
    public override void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/authenticate/device", SignIn);
        routes.MapGet("/link/status", DescribeLinks);
    }

    async Task SignIn(HttpContext context)
    {
        var credentials = await JsonSerializer.DeserializeAsync(context.Request.Body, AccountJson.Default.Credentials);
        if (credentials?.Id is not { Length: > 0 } device)
            throw new JsonException("A device needs an id.");
        var player = await turns.Take(() => FindOrCreate(device));
        await context.Response.WriteAsJsonAsync(new(tokens.Issue(player)), AccountJson.Default.Pass);
    }

    /// <summary>A device that was never seen is a new player.</summary>
    long FindOrCreate(string device)
    {
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes(device));
        var known = database.Read(
            $"SELECT player FROM login WHERE kind = 'device' AND hash = {hash}", row => row.GetInt64(0));
        if (known is [var owner])
            return owner;

        var player = players.Create();
        database.Change($"INSERT INTO login VALUES ('device', {hash}, {player.Id})");
        foreach (var feature in features.All)
            feature.Welcome(player);
        return player.Id;
    }

    Task DescribeLinks(HttpContext context)
    {
        if (tokens.Read(context.Request.Headers.Authorization) is null)
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return Task.CompletedTask;
        }
        return context.Response.WriteAsJsonAsync(new(new("None", "None", "")), AccountJson.Default.LinkStatusAnswer);
    }
}

sealed record Credentials(string? Id, string? Password);

sealed record Pass(string Jwt);

sealed record LinkStatusAnswer(LinkStatus Status);

sealed record LinkStatus(
    [property: JsonPropertyName("EMAIL")] string Email,
    [property: JsonPropertyName("APPLE")] string Apple,
    [property: JsonPropertyName("EMAIL_ADDRESS")] string EmailAddress);

[JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase)]
[JsonSerializable(typeof(Credentials))]
[JsonSerializable(typeof(Pass))]
[JsonSerializable(typeof(LinkStatusAnswer))]
sealed partial class AccountJson : JsonSerializerContext;
