using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Microsoft.AspNetCore.Http;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <param name="CurrentPassword">Needed to change an address or password that the player has already.</param>
/// <param name="Device">The one that stays signed in when its player gets a new login.</param>
/// <param name="AsksFirst">A device that was signed out shall be told so, instead of becoming a new player.</param>
sealed record Credentials(
    string Id, string Password = "", string CurrentPassword = "", string Device = "", bool AsksFirst = false)
{
    /// <summary>The device had an island here, and shall be told if that is gone, instead of getting another.</summary>
    public bool HasIsland { get; init; }

    /// <summary>Ids by which this device may be known from before. The latest first.</summary>
    public string[] Former { get => field ?? []; init; }

    /// <summary>The <see cref="DeviceProof"/> of an id that the device mustn't tell.</summary>
    public string FormerProof { get => field ?? ""; init; }
}

sealed record TokenAnswer(string Jwt);

sealed record EmailCheck(string Email);

sealed record PasswordCheck(string Password);

sealed record StatusAnswer(string Status);

sealed record LinkStatusAnswer(LinkStatus Status);

sealed record LinkStatus(
    [property: JsonPropertyName("EMAIL")] string Email,
    [property: JsonPropertyName("APPLE")] string Apple,
    [property: JsonPropertyName("EMAIL_ADDRESS")] string EmailAddress);

/// <summary>What players see of an account before they switch to it.</summary>
sealed record LookupAnswer(string Status, PlayerSummary? Player = null, OwnedItem[]? Items = null)
{
    public static LookupAnswer Of(Player player) => new("Ok", PlayerSummary.Of(player), [.. player.Inventory.All
        .Select(item => new OwnedItem(player.Id, item.Item.Id, item.Item.Group.Value, item.Amount))]);
}

sealed record PlayerSummary(
    long PlayerId, string Name, int Level, int ShiftLevel, int ShiftLevelLastUpdateTime, int ProfilePictureId,
    int ProfileFrameId, int LoginTime)
{
    public static PlayerSummary Of(Player player)
    {
        var profile = player.Profile;
        return new(
            player.Id, profile.Name, profile.Level, profile.ShiftLevel, 0, profile.Picture, profile.Frame,
            profile.LastLogin);
    }
}

sealed record OwnedItem(long PlayerId, int BalancingId, int InventoryGroupId, long Amount);

static class AccountRequest
{
    /// <summary>A malformed body is answered with status 400.</summary>
    public static async Task<T> Read<T>(this HttpContext context, JsonTypeInfo<T> type) =>
        await JsonSerializer.DeserializeAsync(context.Request.Body, type, context.RequestAborted)
        ?? throw new JsonException("The body is null.");
}

[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, RespectNullableAnnotations = true,
    RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(Credentials))]
[JsonSerializable(typeof(TokenAnswer))]
[JsonSerializable(typeof(EmailCheck))]
[JsonSerializable(typeof(PasswordCheck))]
[JsonSerializable(typeof(StatusAnswer))]
[JsonSerializable(typeof(LinkStatusAnswer))]
[JsonSerializable(typeof(LookupAnswer))]
[JsonSerializable(typeof(PlayerSummary[]))]
sealed partial class AccountJson : JsonSerializerContext;
