using System.Text.Json.Serialization;

namespace Kestrel.Tidewood.Game.Network.Accounts;

public enum AuthLinkState { None, Pending, Linked }

public enum EmailValidStatus { Unknown, Ok, Is_In_Use, Is_Your_Email, Malformed, Too_Many_Tries }

public enum PasswordValidStatus { Unknown, Ok, Too_Short, Too_Long, Malformed }

public enum LookupStatus { Unknown, Ok, Email_Does_Not_Exist, Password_Is_Wrong, Id_Is_Missing, Too_Many_Tries }

/// <summary>The account that some credentials belong to.</summary>
public sealed record LookupResponse
{
    public PlayerSummary? Player { get; init; }
    public Item[] Items { get => field ?? []; init; }

    [JsonInclude, JsonPropertyName("status")]
    internal string? StatusText { get; init; }

    [JsonIgnore]
    public LookupStatus LookupStatus => StatusResponse.Parse<LookupStatus>(StatusText);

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

/// <summary>How the player can sign in besides this device.</summary>
public sealed record LinkStatus
{
    [JsonInclude, JsonPropertyName("EMAIL")]
    internal string? Email { get; init; }

    [JsonInclude, JsonPropertyName("APPLE")]
    internal string? Apple { get; init; }

    [JsonPropertyName("EMAIL_ADDRESS")]
    public string? EmailAddress { get; init; }

    [JsonIgnore]
    public AuthLinkState EmailLinkState => StatusResponse.Parse<AuthLinkState>(Email);

    [JsonIgnore]
    public AuthLinkState AppleLinkState => StatusResponse.Parse<AuthLinkState>(Apple);
}

/// <param name="Status">Null if the request failed: nothing counts as linked then.</param>
public sealed record LinkStatusResponse(LinkStatus? Status = null)
{
    public AuthLinkState ToLinkState(AuthType authType) => (authType, Status) switch
    {
        (AuthType.Email, not null) => Status.EmailLinkState,
        (AuthType.AppleSignIn, not null) => Status.AppleLinkState,
        _ => AuthLinkState.None,
    };

    public string GetAccountId(AuthType authType) => authType == AuthType.Email ? Status?.EmailAddress ?? "" : "";
}

/// <param name="Device">Stays signed in when the player gets a new login.</param>
/// <param name="AsksFirst">A device that was signed out shall not become a new player without a word.</param>
sealed record AuthRequestData(
    string Id, string Password = "", string CurrentPassword = "", string Device = "", bool AsksFirst = false)
{
    /// <summary>Ids by which the server may know the device from before. The latest first.</summary>
    public IReadOnlyList<string> Former { get; init; } = [];

    /// <summary>The device had an island here, and shall be told if that is gone, instead of getting another.</summary>
    public bool HasIsland { get; init; }

    /// <inheritdoc cref="DeviceIds.FormerProof"/>
    public string FormerProof { get; init; } = "";
}

sealed record AuthResponseData(string? Jwt);

sealed record EmailValidStatusRequest(string Email);

sealed record PasswordValidStatusRequest(string Password);

sealed record StatusResponse(string? Status)
{
    /// <summary>Ignores case. An unknown word gives the member with value 0.</summary>
    public static T Parse<T>(string? status) where T : struct, Enum =>
        Enum.TryParse<T>(status, ignoreCase: true, out var known) && Enum.IsDefined(known) ? known : default;
}
