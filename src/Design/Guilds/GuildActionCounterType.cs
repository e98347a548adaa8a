using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Design.Guilds;

/// <summary>How often a guild may do something in a day.</summary>
public sealed record GuildActionCounterType : IRecord<GuildActionCounterType>
{
    public Id<GuildActionCounterType> Id { get; init; }
    public string Name { get; init; } = "";
    public int Counter { get; init; }

    /// <summary>Seconds after midnight.</summary>
    public int UtcResetTimeOffset { get; init; }

    /// <summary>The first reset after that time.</summary>
    public int NextReset(int now) => NextPeriod(now, Day, UtcResetTimeOffset);
}
