using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>How often a player may do something in a day.</summary>
public sealed record PlayerActionCounterType : IRecord<PlayerActionCounterType>
{
    public Id<PlayerActionCounterType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>The daily limit without buffs.</summary>
    public int Counter { get; init; }

    /// <summary>Seconds after midnight.</summary>
    public int UtcResetTimeOffset { get; init; }

    /// <summary>Which buffs change the limit; null = none.</summary>
    public PlayerActionCounterBuffQueryProvider? BuffQueryProvider { get; init; }

    public bool TryGetActionLimitBuffQuery(out BuffQuery buffQuery)
    {
        var isGuildHelp = BuffQueryProvider == PlayerActionCounterBuffQueryProvider.GuildHelpLimit;
        buffQuery = isGuildHelp ? BuffQuery.ForGuildDailyHelpLimitUp(this) : default;
        return isGuildHelp;
    }

    public int Limit(IReadOnlyList<BuffType> active) =>
        TryGetActionLimitBuffQuery(out var query) ? (int)BuffedValue.Rounded(query, active) : Counter;

    /// <summary>The first reset after that time.</summary>
    public int NextReset(int now) => NextPeriod(now, Day, UtcResetTimeOffset);
}

public enum PlayerActionCounterBuffQueryProvider
{
    GuildHelpLimit,
}
