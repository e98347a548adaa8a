namespace Kestrel.Tidewood.Design.Events;

/// <summary>A place where collectibles appear.</summary>
public sealed record SpawnSystemPointType : IRecord<SpawnSystemPointType>
{
    public Id<SpawnSystemPointType> Id { get; init; }
    public string Name { get; init; } = "";
}
