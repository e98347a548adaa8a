using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Production;

public static class RecipeExtensions
{
    extension(RecipeType recipe)
    {
        /// <summary>What all its variants share. A recipe without a group is a group of its own.</summary>
        public Id<RecipeGroupType> Group => recipe.RecipeGroupId ?? new(-recipe.Id.Value);

        public InventoryItemData? MainCostItem =>
            recipe.MainCost ?? (recipe.Cost is [var first, ..] ? first.Item : null);

        /// <summary>Which level its requirements ask for, as a sentence.</summary>
        public LocalizerParams LockedText => recipe.Requirements switch
        {
            { MinIslandLevel: { } level } => LocalizerParams.CreateText("production.needsIslandLevel", level),
            { MinPlayerLevel: { } level } => LocalizerParams.CreateText("production.needsLevel", level),
            _ => LocalizerParams.CreateText("production.notYet"),
        };

        /// <summary>It belongs to no event, or to one that is running.</summary>
        public bool IsInSeason(IEventService events) =>
            recipe.RelatedEvent is not { } related || events.TryGetActiveEventByBalancingId(related, out _);

        public bool IsRecipeBlockedByQuest(IQuestService quests) =>
            recipe.QuestStatus.IsBlockedByQuest(quest => quests.IsQuestFinished(quest));
    }

    /// <summary>Whether it has something to make now: recipes of events that don't run are left out.</summary>
    public static bool IsProductionBuilding(this BuildingType building, DesignData design, IEventService events) =>
        design.Levels.Recipes(building.Id).Any(recipe => recipe.IsInSeason(events));

    public static bool IsBuildingGroupBlockedByQuest(this BuildingGroupType group, IQuestService quests) =>
        group.QuestStatus.IsBlockedByQuest(quest => quests.IsQuestFinishedOnShownIsland(quest));
}
