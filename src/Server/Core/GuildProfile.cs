using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>A guild's name, level and settings. Its experience and its places are items.</summary>
sealed class GuildProfile : IGuildState
{
    public static string Domain => "guild";

    public string Name { get; set; } = "";
    public int CreationTime { get; set; }
    public int Level { get; set; } = 1;
    public string Language { get; set; } = "";
    public GuildJoinPolicyType JoinPolicy { get; set; }
    public int MinJoinLevel { get; set; }
    public string Description { get; set; } = "";

    /// <summary>For members only.</summary>
    public string Notice { get; set; } = "";

    public string Country { get; set; } = "";
    public Emblem Emblem { get; set; } = new(0, 0, 0, 0);

    public GuildVisualParam ToVisual() =>
        new() { Icon = Emblem.Icon, Border = Emblem.Border, Pattern = Emblem.Pattern, Color = Emblem.Color };
}

/// <summary>The ids of four resources; 0 stands for the default.</summary>
sealed record Emblem(int Icon, int Border, int Pattern, int Color);
