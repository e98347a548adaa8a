using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Island;

/// <summary>What a building makes, from what, and how long it takes.</summary>
public sealed record RecipeType : IRecord<RecipeType>
{
    public Id<RecipeType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<RecipeGroupType>? RecipeGroupId { get; init; }
    public Id<BuildingGroupType> BuildingGroupId { get; init; }

    /// <summary>Portions that one start may make; for constant production, products that pile up.</summary>
    public int MaxStackSize { get; init; } = 1;

    /// <summary>Seconds a portion.</summary>
    public int ProductionTime { get; init; }

    /// <summary>The building level from which it is offered.</summary>
    public int MinBuildingLevel { get; init; } = 1;

    /// <summary>Each helps at the building level that it names.</summary>
    public IReadOnlyList<Id<BuffType>> BuildingLevelRecipeBuff { get; init; } = [];

    public Id<EventType>? RelatedEvent { get; init; }

    /// <summary>Goes on by itself as long as the building stands.</summary>
    public bool HasConstantProduction { get; init; }

    public bool CanSkipProduction { get; init; } = true;
    public IReadOnlyList<ItemTransaction> Cost { get; init; } = [];

    /// <summary>The ingredient that sets a variant apart; none = the first of its costs.</summary>
    public InventoryItemData? MainCost { get; init; }

    public QuestStatusCheckerHelper QuestStatus { get; init; } = new();
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ItemTransaction> Reward { get; init; } = [];

    /// <summary>Paid instead by premium buildings.</summary>
    public IReadOnlyList<ItemTransaction> PremiumReward { get; init; } = [];

    public string Icon { get => field ?? Name; init; }

    /// <summary>The text on the button that starts it; empty = that of its building group.</summary>
    public string ProduceButtonLocaKey { get; init; } = "";

    public SpawnMethod RecipeObjectSpawnMethod { get; init; } = SpawnMethod.InPlace;

    /// <summary>For <see cref="SpawnMethod.Additional"/>: the 3D model that joins that of the building.</summary>
    public string View { get; init; } = "";

    /// <summary>For <see cref="SpawnMethod.InPlace"/>: what piles up before the door; empty = a crate.</summary>
    public string AnimationObject { get; init; } = "";

    public RecipeCategory RecipeCategory { get; init; } = RecipeCategory.Regular;

    /// <summary>Whether a fine or instant recipe says so beside its name.</summary>
    public bool UseRecipeCategoryWhenShowingName { get; init; } = true;

    public bool DoNotShowInLevelUpDialog { get; init; }

    /// <summary>That it takes to make so much; 1 of what it doesn't make.</summary>
    public int CountPortions(ItemTransaction wanted)
    {
        var each = Reward.FirstOrDefault(made => made.Item == wanted.Item).Amount;
        return each > 0 ? (int)((wanted.Amount + each - 1) / each) : 1;
    }

    public IReadOnlyList<ItemTransaction> RewardFor(BuildingType building) =>
        building.IsPremium && PremiumReward.Count > 0 ? PremiumReward : Reward;
}

public enum RecipeCategory { Undefined, Regular, Fine, Instant }

/// <summary>How a building shows what it is making.</summary>
public enum SpawnMethod { None = 0, Additional = 1, InPlace = 2 }
