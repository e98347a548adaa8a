namespace Kestrel.Tidewood.Design.Events;

/// <summary>A place where collectibles appear.</summary>
public sealed record SpawnSystemPointType : IRecord<SpawnSystemPointType>
{
    public Id<SpawnSystemPointType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>In the world: x and z, or x, y and z.</summary>
    public IReadOnlyList<double> Position { get; init; } = [0, 0];

    /// <summary>Degrees about the vertical axis.</summary>
    public double Rotation { get; init; }
}
