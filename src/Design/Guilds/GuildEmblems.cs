using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Guilds;

/// <summary>An emblem is four resources, one of each of these groups.</summary>
public static class GuildEmblems
{
    public static readonly Id<InventoryGroupType> Icons = new(21501);
    public static readonly Id<InventoryGroupType> Borders = new(21502);
    public static readonly Id<InventoryGroupType> Patterns = new(21503);
    public static readonly Id<InventoryGroupType> Colors = new(21504);
}

/// <summary>The tints that a resource of the colour group stands for.</summary>
public sealed record EmblemColorData : IRecord<EmblemColorData>
{
    public Id<EmblemColorData> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<ResourceType> InventoryId { get; init; }

    /// <summary>Of the pattern.</summary>
    public string Color { get; init; } = "";

    public string IconColor { get; init; } = "";
}
