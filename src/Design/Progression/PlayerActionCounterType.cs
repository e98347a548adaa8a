namespace Kestrel.Tidewood.Design.Progression;

/// <summary>How often a player may do something in a day.</summary>
public sealed record PlayerActionCounterType : IRecord<PlayerActionCounterType>
{
    public Id<PlayerActionCounterType> Id { get; init; }
    public string Name { get; init; } = "";
    public int Counter { get; init; }

    /// <summary>Seconds after midnight.</summary>
    public int UtcResetTimeOffset { get; init; }
}
