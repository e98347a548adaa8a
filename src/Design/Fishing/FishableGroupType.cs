/*
 * Groups fish for the encyclopedia.
 */
namespace Kestrel.Tidewood.Design.Fishing;

public sealed record FishableGroupType : IRecord<FishableGroupType>
{
    public Id<FishableGroupType> Id { get; init; }
    public string Name { get; init; } = "";
    /// <summary>
    /// If false, EncyclopediaInfo.Of returns null for the group's fish.
    /// </summary>
    public bool EncyclopediaEnabled { get; init; } = true;
}
