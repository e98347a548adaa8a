namespace Kestrel.Tidewood.Design.Progression;

/// <summary>A bonus that the player places in the shrine for a while.</summary>
public sealed record RuneType : IRecord<RuneType>
{
    public Id<RuneType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Seconds.</summary>
    public int RunTime { get; init; }

    public IReadOnlyList<Id<BuffType>> BuffId { get; init; } = [];
    public Requirements? Requirement { get; init; }
    public ItemAmount? Cost { get; init; }
    public string Icon { get => field ?? Name; init; }
    public string View { get; init; } = "";
}
