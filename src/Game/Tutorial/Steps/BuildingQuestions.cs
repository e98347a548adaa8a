/*
 * Answers yes-or-no questions about the player's buildings, so that a guidance can test for a
 * state or wait for it. Most questions start from the Buildings query and filter it by state and
 * by group or building type; the others look at one given entity and check first that it still
 * exists. A question with an out parameter ends in First or HighestLevel, which hand over the
 * match and tell whether there is one. Nothing is kept between calls; only the wait for a recipe
 * remembers a time while it runs.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using static Kestrel.Tidewood.Game.Island.Buildings.BuildingState;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>
/// What the player's buildings are doing. Most also tell which one was found: the first, or the best.
/// </summary>
public static class BuildingQuestions
{
    extension(GuidanceController guidance)
    {
        // World is written with part of its namespace because Kestrel.Tidewood.Game.World is a
        // namespace too, and in here the short name would mean that one. The Building filter lets
        // callers read that component by Get, and PlayerOwnedTag keeps out what isn't the
        // player's.
        internal Query Buildings => guidance.Get<Engine.Entities.World>().With<Building>().With<PlayerOwnedTag>();

        // ---- Any building of a group ----

        public bool IsAnyBuildingOfGroupIdleCondition(Id<BuildingGroupType> targetBuildingGroupId, out Entity found) =>
            guidance.FindOfGroup(targetBuildingGroupId, Idle, out found);

        // An upgrade in progress counts as well as a new building.
        // IsConstructingBuildingAvailableCondition is the narrower question.
        public bool IsAnyBuildingOfGroupConstructingCondition(
            Id<BuildingGroupType> targetBuildingGroupId, out Entity found) =>
            guidance.FindOfGroup(targetBuildingGroupId, ConstructionOrUpgrade, out found);

        public bool IsAnyBuildingOfGroupProducingCondition(
            Id<BuildingGroupType> targetBuildingGroupId, out Entity found) =>
            guidance.FindOfGroup(targetBuildingGroupId, BuildingState.Production, out found);

        public bool DoesAnyBuildingOfGroupHaveFinishedProductionCondition(
            Id<BuildingGroupType> targetBuildingGroupId, out Entity found) =>
            guidance.FindOfGroup(targetBuildingGroupId, ProductionFinished, out found);

        // The flag swaps the states and doesn't add any: false looks for work in progress, true
        // for work that is finished. A caller who wants either has to ask twice.
        public bool HasBuildingUnderConstructionCondition(
            Id<BuildingGroupType> buildingGroupId, bool shouldFindFinishedConstruction = false) =>
            guidance.FindOfGroup(buildingGroupId, ConstructionStates(shouldFindFinishedConstruction), out _);

        public bool BuildingSelectedCondition(Id<BuildingGroupType> buildingGroupId) => guidance.Buildings
            .With<InteractableObjectSelectedTag>().Any(building => building.IsOf(buildingGroupId));

        // ---- Buildings of certain levels ----

        /// <summary>The highest level that is in one of these states.</summary>
        public bool IsAnyBuildingOfGroupOnStateCondition(
            IReadOnlyCollection<BuildingType> targetBuildings, BuildingState state, out Entity found) => guidance
            .Buildings.Where(building => building.IsIn(state) && building.IsAmong(targetBuildings))
            .HighestLevel(out found);

        /// <summary>The highest level that is idle and nothing else.</summary>
        public bool IsAnyTargetBuildingIdleCondition(
            IReadOnlyCollection<BuildingType> targetBuildings, out Entity found) => guidance.Buildings
            .Where(building => building.Get<BuildingState>() == Idle && building.IsAmong(targetBuildings))
            .HighestLevel(out found);

        /// <summary>
        /// The same for busy ones. Of the group, one that is just becoming the wanted level counts too.
        /// </summary>
        public bool IsAnyTargetBuildingNotIdleCondition(
            Id<BuildingGroupType> targetBuildingGroupId, int targetBuildingLevel,
            IReadOnlyCollection<BuildingType> targetBuildings, out Entity found) => guidance.Buildings
            .Where(building => !building.IsIn(Idle) && building.IsOf(targetBuildingGroupId)
                && (building.IsAmong(targetBuildings) || building.IsIn(ConstructionOrUpgradeFinishedOrNot)
                    && building.Get<Building>().Type.BuildingLevel == targetBuildingLevel))
            .HighestLevel(out found);

        // Takes the first match in the order of the query, whatever its level, unlike the
        // questions that end in HighestLevel.
        public bool DoesAnyValidBuildingHaveFinishedConstructionCondition(
            IReadOnlyCollection<BuildingType> targetBuildings, out Entity found) => guidance.Buildings
            .Where(building => building.IsIn(ConstructionOrUpgradeFinished) && building.IsAmong(targetBuildings))
            .First(out found);

        /// <summary>The one that was begun last.</summary>
        public bool IsAnyBuildingThatCanProduceResourceConstructingCondition(
            IReadOnlyCollection<BuildingType> targetBuildings, out Entity found) => guidance.Buildings
            .Where(building => building.IsIn(ConstructionOrUpgrade) && building.IsAmong(targetBuildings))
            .Reverse().First(out found);

        /// <summary>The one that will be ready first. An upgrade doesn't count.</summary>
        public bool IsConstructingBuildingAvailableCondition(BuildingType targetBuilding, out Entity found) =>
            guidance.Buildings.With<TimerData>()
                .Where(building => building.IsIn(BuildingState.Construction) && building.IsAmong([targetBuilding]))
                .OrderBy(building => building.Get<TimerData>().EndTimestamp).First(out found);

        // Matches this one building type by its id, so another type of the same group doesn't
        // count.
        public bool IsFinishedConstructionAvailableCondition(BuildingType targetBuilding, out Entity found) =>
            guidance.DoesAnyValidBuildingHaveFinishedConstructionCondition([targetBuilding], out found);

        // ---- One building ----

        /// <summary>Looks each time: the building may have gone.</summary>
        public bool BuildingUnderConstructionCondition(Entity building, bool shouldFindFinishedConstruction = false) =>
            building.Exists && building.IsIn(ConstructionStates(shouldFindFinishedConstruction));

        // Exists comes first, so a building that has gone gives false and its state isn't read.
        public bool IsTargetBuildingOnStateCondition(
            Entity building, BuildingState buildingStates = ConstructionOrUpgradeFinished) =>
            building.Exists && building.IsIn(buildingStates);

        // False for a building that has gone or has no ProductionData. Otherwise the recipe alone
        // decides, and the building's state isn't asked.
        public bool CanProductionBeSkippedCondition(Entity building) =>
            building.Exists && building.TryGet<ProductionData>(out var production)
            && production.Recipe.CanSkipProduction;

        // ---- Recipes ----

        public bool HasBuildingProducingRecipeCondition(
            Id<RecipeType> recipeId, bool shouldFindFinishedProduction = false)
        {
            // Running or finished, not both: once a production has ended, a caller who passed
            // false no longer finds it.
            var state = shouldFindFinishedProduction ? ProductionFinished : BuildingState.Production;
            return guidance.Buildings.With<ProductionData>().Any(building =>
                building.IsIn(state) && building.Get<ProductionData>().Recipe.Id == recipeId);
        }

        /// <summary>Waits for such a building, and complains to the log if it takes long.</summary>
        public async Task UntilHasBuildingProducingRecipeAsync(
            Id<RecipeType> recipeId, bool shouldFindFinishedProduction, double sendWarningLogAfterTimeInSeconds)
        {
            var since = guidance.Stage.Loop.Now;
            await guidance.UntilAsync(() =>
            {
                // Comes before the look at the clock, so a match ends the wait without a warning
                // even when the time has run out.
                if (guidance.HasBuildingProducingRecipeCondition(recipeId, shouldFindFinishedProduction)) return true;
                if (guidance.Stage.Loop.Now - since < sendWarningLogAfterTimeInSeconds) return false;
                // Starts a new span, so the warning comes once per span and not at each check.
                // With 10 seconds and a start at 100, the first check at 110 or later warns; if
                // that is at 110.5, the next warning is due from 120.5.
                since = guidance.Stage.Loop.Now;
                Log.Warning(nameof(HasBuildingProducingRecipeCondition),
                    $"Could not find a building with a {(shouldFindFinishedProduction ? "finished" : "")} production "
                    + $"with recipe id {recipeId.Value} after {sendWarningLogAfterTimeInSeconds} seconds!");
                // The warning doesn't end the wait: there is no time limit here, and only a match
                // answers true.
                return false;
            });
        }

        // The group questions with a state share this. Of several matches, the first in the order
        // of the query is handed over.
        bool FindOfGroup(Id<BuildingGroupType> group, BuildingState states, out Entity found) =>
            guidance.Buildings.Where(building => building.IsIn(states) && building.IsOf(group)).First(out found);
    }

    /// <summary>
    /// Compares ids, not objects, and an empty list matches nothing. The entity must have a
    /// Building, which the Buildings query ensures.
    /// </summary>
    internal static bool IsAmong(this Entity building, IEnumerable<BuildingType> types) =>
        types.Any(type => type.Id == building.Get<Building>().Type.Id);

    internal static bool IsOf(this Entity building, Id<BuildingGroupType> group) =>
        building.Get<Building>().Type.BuildingGroupId == group;

    /// <summary>
    /// With no match, found becomes the default entity, and its Exists gives the answer. The result
    /// is thus read off the entity that is handed over.
    /// </summary>
    internal static bool First(this IEnumerable<Entity> buildings, out Entity found) =>
        (found = buildings.FirstOrDefault()).Exists;

    /// <summary>
    /// The sort is stable, so of equal levels the first in the order of the query wins: of levels
    /// 2, 5 and 5 it is the first 5. An empty sequence gives false through First.
    /// </summary>
    static bool HighestLevel(this IEnumerable<Entity> buildings, out Entity found) =>
        buildings.OrderByDescending(building => building.Get<Building>().Type.BuildingLevel).First(out found);

    static BuildingState ConstructionStates(bool isFinished) =>
        isFinished ? ConstructionOrUpgradeFinished : ConstructionOrUpgrade;
}
