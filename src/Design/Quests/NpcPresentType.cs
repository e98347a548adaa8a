/*
 * Describes a present as an inventory item, together with its points and the residents who want
 * it.
 */
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>Something that residents like to get.</summary>
public sealed record NpcPresentType : IRecord<NpcPresentType>, IItem
{
    public Id<NpcPresentType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<InventoryGroupType> InventoryGroupId { get; init; } = InventoryGroupType.NpcPresents;
    public int Points { get; init; }

    /// <summary>Who wants it; empty = everybody.</summary>
    public IReadOnlyList<Id<NpcType>> NpcIds { get; init; } = [];

    /// <summary>
    /// Falls back to Name while no icon is set.
    /// </summary>
    public string Icon { get => field ?? Name; init; }
    public int PelletDropOrderPriority { get; init; }

    /// <summary>
    /// The record's own id serves as the item's id within the group, so changing either makes it
    /// another item.
    /// </summary>
    public InventoryItemData Item => new(InventoryGroupId, Id.Value);

    public bool IsWantedBy(Id<NpcType> npc) => NpcIds.Count == 0 || NpcIds.Contains(npc);
}
