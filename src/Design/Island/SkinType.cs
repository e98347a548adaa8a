using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>Another look for a building.</summary>
public sealed record SkinType : IRecord<SkinType>, IItem
{
    public Id<SkinType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<InventoryGroupType> InventoryGroup { get; init; } = InventoryGroupType.Skins;

    /// <summary>The model for level 1, and for every level that has none of its own.</summary>
    public string View { get; init; } = "";

    /// <summary>Further models, by the building level above 1 from which each is shown.</summary>
    public IReadOnlyList<SkinView> Views { get; init; } = [];

    public string Icon { get => field ?? Name; init; }
    public int PelletDropOrderPriority { get; init; }

    public InventoryItemData Item => new(InventoryGroup, Id.Value);

    public string GetTemplateReferenceForLevel(int buildingLevel) =>
        Views.Where(view => view.Level > 1 && view.Level <= buildingLevel).MaxBy(view => view.Level)?.View ?? View;
}

public sealed record SkinView
{
    public int Level { get; init; } = 1;
    public string View { get; init; } = "";
}
