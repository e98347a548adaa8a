using System.Text.Json.Serialization;

namespace Kestrel.Tidewood.Game.Network.Accounts;

public enum AuthLinkState { None, Pending, Linked }

public enum EmailValidStatus { Unknown, Ok, Is_In_Use, Is_Your_Email, Malformed }

public enum PasswordValidStatus { Unknown, Ok, Too_Short, Too_Long, Malformed }

public enum LookupStatus { Unknown, Ok, Email_Does_Not_Exist, Password_Is_Wrong, Id_Is_Missing }

/// <summary>An account that an address and a password belong to.</summary>
public sealed record LookupResponse
{
    public PlayerSummary? Player { get; init; }
    public Item[] Items { get; init; } = [];

    [JsonInclude, JsonPropertyName("status")]
    internal string? StatusText { get; init; }

    [JsonIgnore]
    public LookupStatus Status => StatusResponse.Parse<LookupStatus>(StatusText);

    public sealed record Item(long PlayerId, int BalancingId, int InventoryGroupId, long Amount);
}

/// <summary>What tells one player from another.</summary>
public sealed record PlayerSummary
{
    public long PlayerId { get; init; }
    public string Name { get; init; } = "";
    public int Level { get; init; }
    public int ShiftLevel { get; init; }
    public int ShiftLevelLastUpdateTime { get; init; }
    public int ProfilePictureId { get; init; }
    public int ProfileFrameId { get; init; }
    public int LoginTime { get; init; }
}

/// <summary>How the player can come in besides this device.</summary>
public sealed record LinkStatus
{
    [JsonInclude, JsonPropertyName("EMAIL")]
    internal string? Email { get; init; }

    [JsonPropertyName("EMAIL_ADDRESS")]
    public string? EmailAddress { get; init; }

    [JsonIgnore]
    public AuthLinkState EmailLinkState => StatusResponse.Parse<AuthLinkState>(Email);
}

sealed record LinkStatusResponse(LinkStatus? Status);

sealed record AuthRequestData(string Id, string Password = "");

sealed record AuthResponseData(string? Jwt);

sealed record EmailValidStatusRequest(string Email);

sealed record PasswordValidStatusRequest(string Password);

sealed record StatusResponse(string? Status)
{
    /// <summary>A word that nobody knows counts as the first one.</summary>
    public static T Parse<T>(string? status) where T : struct, Enum =>
        Enum.TryParse<T>(status, ignoreCase: true, out var known) && Enum.IsDefined(known) ? known : default;
}
