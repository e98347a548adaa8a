using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Items;

/// <summary>A shelf of an inventory.</summary>
public sealed record InventoryGroupType : IRecord<InventoryGroupType>
{
    public static readonly Id<InventoryGroupType> Goods = new(1);
    public static readonly Id<InventoryGroupType> Buildings = new(2);
    public static readonly Id<InventoryGroupType> StoredBuildings = new(3);
    public static readonly Id<InventoryGroupType> BuildingGrounds = new(4);
    public static readonly Id<InventoryGroupType> Skins = new(5);
    public static readonly Id<InventoryGroupType> Currencies = new(6);
    public static readonly Id<InventoryGroupType> IslandValues = new(7);
    public static readonly Id<InventoryGroupType> ProfilePictures = new(20001), ProfileFrames = new(20002);
    public static readonly Id<InventoryGroupType> NpcPresents = new(34);
    public static readonly Id<InventoryGroupType> Containers = new(1001);
    public static readonly Id<InventoryGroupType> EnergyItems = new(1002);

    public Id<InventoryGroupType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Buffs say how much fits; without any, nothing does.</summary>
    public bool IsLimited { get; init; }

    public bool CanBeNegative { get; init; }
    public InventoryLimitCheckType InventoryLimitCheckType { get; init; }
    public StorageLimitStrategy StorageLimitReachedStrategy { get; init; }

    /// <summary>For the strategy of that name.</summary>
    public BuildingStorageSettings BuildingStorage { get; init; } = new();
}

public sealed record BuildingStorageSettings
{
    /// <summary>Each of its levels adds a place; without it the storage can't grow.</summary>
    public Id<ResearchType>? ResearchToExpandStorage { get; init; }

    public BuildingStorageType StorageType { get; init; } = BuildingStorageType.Production;

    /// <summary>The island whose build menu has its tab; none = every island.</summary>
    public Id<BuildingGroundType>? IslandId { get; init; }
    public int MaxAmountOfStorageSlots { get; init; }
    public string Icon { get; init; } = "";

    /// <summary>Of the dialog about the full storage; empty = the usual text.</summary>
    public string DescriptionKey { get; init; } = "";
}

public enum BuildingStorageType { None, Decoration, Production }

public enum InventoryLimitCheckType { PerItem, Global }

/// <summary>How the player makes room when something no longer fits.</summary>
public enum StorageLimitStrategy { None, AutoSell, BuildingStorage }
