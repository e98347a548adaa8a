/*
 * Pairs the items of a collectible with its view; the SpawnChoice entries of zones and points name
 * it by id.
 */
namespace Kestrel.Tidewood.Design.Events;

/// <summary>What a collectible holds.</summary>
public sealed record SpawnSystemContainerType : IRecord<SpawnSystemContainerType>
{
    public Id<SpawnSystemContainerType> Id { get; init; }
    public string Name { get; init; } = "";
    public IReadOnlyList<ItemTransaction> Items { get; init; } = [];
    public string View { get; init; } = "";
}
