namespace Kestrel.Tidewood.Design.Guilds;

public sealed record GuildLanguage
{
    /// <summary>As it is sent to the server.</summary>
    public string LanguageId { get; init; } = "";

    public string NameKey { get; init; } = "";
}

public sealed record GuildJoinPolicy
{
    public GuildJoinPolicyKind JoinPolicy { get; init; }
    public string NameKey { get; init; } = "";
}

/// <summary>With the numbers that they have on the wire.</summary>
public enum GuildJoinPolicyKind { Open = 0, Application = 1, Closed = 2 }

public sealed record GuildRole
{
    public GuildRoleEnum Role { get; init; }
    public string NameKey { get; init; } = "";
}
