using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>What is chosen for a guild when it is founded, and can be changed later.</summary>
public sealed record GuildSettings
{
    public string Language { get; init; } = "";
    public GuildJoinPolicyType JoinPolicy { get; init; }
    public int MinJoinLevel { get; init; }
    public string Description { get; init; } = "";

    /// <summary>For members only. A new guild has none.</summary>
    public string InternalNotice { get; init; } = "";

    public string CountryCode { get; init; } = "";
    public int IconId { get; init; }
    public int BorderId { get; init; }
    public int PatternId { get; init; }
    public int ColorId { get; init; }

    public GuildVisualParam Emblem => new() { Icon = IconId, Border = BorderId, Pattern = PatternId, Color = ColorId };

    public GuildSettings With(GuildVisualParam emblem) => this with
    {
        IconId = emblem.Icon, BorderId = emblem.Border, PatternId = emblem.Pattern, ColorId = emblem.Color,
    };

    /// <summary>The latest settings, with what differs between the former ones and these.</summary>
    public GuildSettings ChangedFrom(GuildSettings former, GuildSettings latest)
    {
        return (latest with
        {
            Language = Pick(settings => settings.Language),
            JoinPolicy = Pick(settings => settings.JoinPolicy),
            MinJoinLevel = Pick(settings => settings.MinJoinLevel),
            Description = Pick(settings => settings.Description),
            InternalNotice = Pick(settings => settings.InternalNotice),
            CountryCode = Pick(settings => settings.CountryCode),
        }).With(Pick(settings => settings.Emblem));

        T Pick<T>(Func<GuildSettings, T> part) => part(Equals(part(this), part(former)) ? latest : this);
    }

    public static GuildSettings Of(GuildParam guild) => new()
    {
        Language = guild.Language,
        JoinPolicy = guild.JoinPolicy,
        MinJoinLevel = guild.MinJoinLevel,
        Description = guild.Description,
        InternalNotice = guild.InternalNotice,
        CountryCode = guild.CountryCode,
        IconId = guild.GuildVisualParam?.Icon ?? 0,
        BorderId = guild.GuildVisualParam?.Border ?? 0,
        PatternId = guild.GuildVisualParam?.Pattern ?? 0,
        ColorId = guild.GuildVisualParam?.Color ?? 0,
    };
}
