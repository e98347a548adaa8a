using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>One level of a building. Levels of a group follow each other by <see cref="BuildingLevel"/>.</summary>
public sealed record BuildingType : IRecord<BuildingType>, IItem
{
    public Id<BuildingType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<BuildingGroupType> BuildingGroupId { get; init; }
    public int BuildingLevel { get; init; } = 1;

    /// <summary>The ground it stands on; none = any.</summary>
    public Id<BuildingGroundType>? IslandTypeId { get; init; }

    public Id<InventoryGroupType> InventoryGroup { get; init; } = InventoryGroupType.Buildings;
    public Id<InventoryGroupType> StorageInventoryGroupId { get; init; } = InventoryGroupType.StoredBuildings;
    public bool IsPremium { get; init; }

    /// <summary>Can't be built: it comes as a reward, and is placed from the storage.</summary>
    public bool IsPrize { get; init; }

    /// <summary>Tiles along x; a building without tiles stands outside the grid.</summary>
    public int XExtend { get; init; }
    public int YExtend { get; init; }
    public bool IsStorable { get; init; } = true;
    public bool IsDestructible { get; init; } = true;
    public bool IsMovable { get; init; } = true;

    /// <summary>Seconds.</summary>
    public int ConstructionTime { get; init; }

    public Id<EventType>? RelatedEvent { get; init; }

    /// <summary>Asked, paid and in effect while it is being built.</summary>
    public BuildingPhase ConstructionStates { get; init; } = new();

    /// <summary>In effect once it stands.</summary>
    public BuildingPhase FinishStates { get; init; } = new();

    public BuildingPhase DemolitionStates { get; init; } = new();

    /// <summary>The 3D model.</summary>
    public string View { get; init; } = "";

    /// <summary>Its own scaffold, site and present; none = those of its ground for its size.</summary>
    public GenericBuildingDefinition? CustomConstruction { get; init; }

    /// <summary>The icon of the sign over it while it waits to be unveiled; empty = its own icon.</summary>
    public string ConstructionIndicator { get; init; } = "";

    /// <summary>Empty = that of the group.</summary>
    public string Icon { get; init; } = "";
    public int PelletDropOrderPriority { get; init; }
    public IReadOnlyList<Id<SkinType>> AvailableSkins { get; init; } = [];

    /// <summary>A button that a feature offers, shown beside its bonuses while it is selected; empty = none.</summary>
    public string BonusPanelButton { get; init; } = "";

    public bool IsGuildBuilding { get; init; }
    public bool DoNotShowInLevelUpDialog { get; init; }
    public BuildingSeenStatusType BuildingSeenStatusType { get; init; }

    /// <summary>The name of a feature's dialog; with one, a tap opens that and selects nothing.</summary>
    public string ViewToOpenOnTap { get; init; } = "";

    /// <summary>The states in which a tap opens that dialog, such as "idle, productionFinished".</summary>
    public string BuildingStatesWhenOpenView { get; init; } = "idle, production";

    public InventoryItemData Item => new(InventoryGroup, Id.Value);
    public InventoryItemData StoredItem => new(StorageInventoryGroupId, Id.Value);
    public bool IsOutskirtBuilding => XExtend == 0 || YExtend == 0;
}

/// <summary>When the build menu's "New!" goes away, and whether it returns when the limit grows.</summary>
public enum BuildingSeenStatusType
{
    DisappearOnView,
    None,
    DisappearOnConstruction,
    DisappearOnViewReappearOnBuildingLimitChange,
    DisappearOnConstructionReappearOnBuildingLimitChange,
}

public sealed record BuildingPhase
{
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Costs { get; init; } = [];
    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];
    public BuildingEffects Effects { get; init; } = new();
}

/// <summary>Held as long as the state lasts.</summary>
public sealed record BuildingEffects
{
    public IReadOnlyList<Id<BuffType>> EffectBuffs { get; init; } = [];
    public IReadOnlyList<ItemTransaction> EffectResources { get; init; } = [];

    /// <summary>What the player gains, or gives up, when these take the place of others.</summary>
    public IReadOnlyList<ItemTransaction> ResourcesBeyond(BuildingEffects before) =>
        [.. EffectResources.Concat(before.EffectResources.Select(amount => -amount)).Summed()
            .Where(change => change.Amount != 0)];
}

public static class BuildingEffectsExtensions
{
    /// <summary>Those that the player is told of.</summary>
    public static IEnumerable<BuffType> VisibleBuffs(this DesignData design, BuildingEffects effects) =>
        effects.EffectBuffs.Select(id => design.Buffs.Find(id)).OfType<BuffType>().Where(buff => !buff.HideFromPlayer);
}
