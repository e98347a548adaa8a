using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>What others see of a player. Players are found and ranked by the database view of the same name.</summary>
sealed class PlayerProfile : IPlayerState<PlayerProfile>
{
    public static string Domain => "profile";
    public static JsonTypeInfo<PlayerProfile> Json => PlayerProfileJson.Default.PlayerProfile;

    public string Name { get; set; } = "";
    public int Level { get; set; } = 1;
    public int ShiftLevel { get; set; } = 1;
    public int Picture { get; set; }
    public int Frame { get; set; }
    public string Country { get; set; } = "";
    public PlayerJoinPolicyType JoinPolicy { get; set; }
    public int LastLogin { get; set; }

    /// <summary>When the account will be deleted; 0 = never.</summary>
    public int DeletionTime { get; set; }

    public bool IsBanned { get; set; }

    public PlayerVisualParam ToVisual() => new() { ProfilePictureId = Picture, ProfileFrameId = Frame };
}

[JsonSerializable(typeof(PlayerProfile))]
sealed partial class PlayerProfileJson : JsonSerializerContext;
