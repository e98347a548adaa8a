/*
 * Describes an upgrade as a start level and a list of levels, each with its own costs and, where
 * given, requirements to meet.
 */
namespace Kestrel.Tidewood.Design.Events;

public sealed record FoodTruckUpgradeType : IRecord<FoodTruckUpgradeType>
{
    public Id<FoodTruckUpgradeType> Id { get; init; }
    public string Name { get; init; } = "";
    public int StartLevel { get; init; }
    public IReadOnlyList<FoodTruckUpgradeLevel> UpgradeLevel { get; init; } = [];
}

public sealed record FoodTruckUpgradeLevel
{
    public int Id { get; init; }
    public IReadOnlyList<ItemTransaction> Cost { get; init; } = [];
    public Requirements? Requirements { get; init; }
}
