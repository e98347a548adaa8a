namespace Kestrel.Tidewood.Design.Fishing;

public sealed record FishingSpawnPointType : IRecord<FishingSpawnPointType>
{
    public Id<FishingSpawnPointType> Id { get; init; }
    public string Name { get; init; } = "";
    public bool IsDefault { get; init; }
    public int MaxFishableContainerAmount { get; init; } = 1;
    public double FishableValueModifier { get; init; } = 1;
    public int Weight { get; init; } = 1;
    public IReadOnlyList<Id<FishableContainerType>> FishableContainers { get; init; } = [];

    /// <summary>The middle of the circle in which its fish swim: x and z of the world.</summary>
    public IReadOnlyList<double> Position { get; init; } = [0, 0];

    public double Radius { get; init; }
}
