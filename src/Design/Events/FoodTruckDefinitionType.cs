/*
 * Describes a food truck event by its entry fee, the costs of extra time and the multipliers for
 * wins in a row, and may name the event it belongs to.
 */
namespace Kestrel.Tidewood.Design.Events;

public sealed record FoodTruckDefinitionType : IRecord<FoodTruckDefinitionType>
{
    public Id<FoodTruckDefinitionType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<EventType>? RelatedEventId { get; init; }
    public ItemTransaction? StageEntryFee { get; init; }
    public IReadOnlyList<ExtraTime> AddTime { get; init; } = [];
    public IReadOnlyList<WinStreak> WinStreak { get; init; } = [];
}

public sealed record ExtraTime
{
    public int Amount { get; init; }
    public IReadOnlyList<ItemTransaction> Cost { get; init; } = [];
}

public sealed record WinStreak
{
    public int Id { get; init; }
    public int WinCount { get; init; }
    /// <summary>
    /// Starts at 1 and not at 0, so a streak without a value multiplies by one.
    /// </summary>
    public double WinMultiplier { get; init; } = 1;
}
