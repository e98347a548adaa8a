namespace Kestrel.Tidewood.Design.Progression;

/// <summary>Something a player may do again after a while.</summary>
public sealed record ResetTimerType : IRecord<ResetTimerType>
{
    public Id<ResetTimerType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Seconds.</summary>
    public int ResetTimer { get; init; }
}
