using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>What others see of a player. Players are found and ranked by the database view of the same name.</summary>
sealed class PlayerProfile : IPlayerState
{
    public static string Domain => "profile";

    public string Name { get; set; } = "";
    public int Level { get; set; } = 1;
    public int ShiftLevel { get; set; } = 1;
    public int Picture { get; set; }
    public int Frame { get; set; }
    public string Country { get; set; } = "";

    /// <summary>Of the latest login, such as "de".</summary>
    public string Language { get; set; } = "";
    public PlayerJoinPolicyType JoinPolicy { get; set; }
    public int LastLogin { get; set; }

    /// <summary>When the account will be deleted; 0 = never.</summary>
    public int DeletionTime { get; set; }

    /// <summary>Null outside a guild.</summary>
    public long? GuildId { get; set; }

    public bool IsBanned { get; set; }

    /// <summary>Who this is, if the server plays the person.</summary>
    public Id<NeighbourType>? Neighbour { get; set; }

    public PlayerVisualParam ToVisual() => new() { ProfilePictureId = Picture, ProfileFrameId = Frame };
}
