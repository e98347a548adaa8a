/*
 * Looks up buildings for a guidance by group, state, recipe or ground, and reads building and
 * ground ids off entities. The searches that return a single entity go through FindBuilding, which
 * hands back null when nothing fits, and turn that null into a thrown guidance.Failure. Where
 * finding nothing is an ordinary answer, the result is null or an empty list instead. Nothing is
 * remembered between calls, so each one sees the buildings as they are at that moment.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.NameSigns;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Finds the player's buildings: always the first that fits.</summary>
public static class BuildingFinderSteps
{
    extension(GuidanceController guidance)
    {
        // Throws when there is no such building, whatever logIfError says: false only leaves the
        // failure's message empty.
        public Entity FindFirstBuildingOfBuildingGroupIdAction(
            Id<BuildingGroupType> buildingGroupId, bool logIfError = true) =>
            guidance.FindBuilding(building => building.IsOf(buildingGroupId)) ?? throw guidance.Failure(
                logIfError ? $"Could not find a building of building group {buildingGroupId.Value}!" : "");

        /// <summary>One that is being built or upgraded, or that is done with it and waits to be unveiled.</summary>
        public Entity FindBuildingUnderConstructionAction(
            Id<BuildingGroupType> buildingGroupId, bool shouldFindFinishedConstruction = false)
        {
            // Just one of the two states is looked for. By default a building that waits to be
            // unveiled is passed over, and with the flag set one that is still being built is.
            var wanted = shouldFindFinishedConstruction
                ? BuildingState.ConstructionOrUpgradeFinished
                : BuildingState.ConstructionOrUpgrade;
            return guidance.FindBuilding(building => building.IsIn(wanted) && building.IsOf(buildingGroupId))
                ?? throw guidance.Failure($"Could not find a building with group id {buildingGroupId.Value} which is "
                    + $"{(shouldFindFinishedConstruction ? "done with" : "under")} construction!");
        }

        public Entity FindBuildingProducingRecipe(Id<RecipeType> recipeId, bool shouldFindFinishedProduction = false)
        {
            var wanted = shouldFindFinishedProduction ? BuildingState.ProductionFinished : BuildingState.Production;
            // The state alone doesn't tell the recipe, so the production data must be there and
            // name it as well. A building in the right state without that data is skipped, not
            // treated as a failure.
            return guidance.FindBuilding(building => building.IsIn(wanted)
                    && building.TryGet<ProductionData>(out var production) && production.Recipe.Id == recipeId)
                ?? throw guidance.Failure($"Could not find a building with recipe {recipeId.Value} which is "
                    + $"{(shouldFindFinishedProduction ? "done with" : "")} producing!");
        }

        // Gives the entities themselves, not their ids, together with the id of the ground they
        // were matched by. A ground without buildings gives an empty list. The list is filled at
        // the call, so buildings added later don't appear in it.
        public (Id<BuildingGroundType> Ground, IReadOnlyList<Entity> Buildings) FindGuildIslandBuildingServerIds(
            BuildingGroundType guildIsland)
        {
            var ground = guildIsland.IslandTypeId;
            return (ground, [.. guidance.Buildings.Where(building => building.Get<Building>().Ground == ground)]);
        }

        /// <summary>What the player sees of the first building of a group; null if there is none.</summary>
        public SceneObject? GetBuildingTransformAction(Id<BuildingGroupType> buildingGroupId) => guidance.Buildings
            .With<SpawnedView>().FirstOrDefault(building => building.IsOf(buildingGroupId))
            .TryGet<SpawnedView>(out var view) ? view.Link.Object : null;

        /// <summary>Null for what is no building, unless that is a failure.</summary>
        public int? FindServerBuildingIdFromEntity(Entity targetEntity, bool allowFailure = true) =>
            targetEntity.TryGet<Building>(out var building) ? building.Id
            : allowFailure ? null
            : throw guidance.Failure();

        // For callers that can't go on without an id: it throws where
        // FindServerBuildingIdFromEntity would by default return null.
        public int GetServerBuildingIdFromEntity(Entity targetEntity) =>
            targetEntity.TryGet<Building>(out var building) ? building.Id : throw guidance.Failure(
                $"Target entity {targetEntity} did not have component of type ServerBuildingId");

        /// <summary>Where a building or a sign stands.</summary>
        public Id<BuildingGroundType> GetGroundIdFromEntity(Entity targetEntity) =>
            targetEntity.TryGet<Building>(out var building) ? building.Ground
            : targetEntity.TryGet<BuyableExpansionSignTag>(out var expansion) ? expansion.Ground
            : targetEntity.TryGet<IslandNameSignTag>(out var name) ? name.Ground
            : throw guidance.Failure($"Target entity {targetEntity} did not have component of type GroundId");

        Entity? FindBuilding(Func<Entity, bool> isWanted)
        {
            // Stops at the first match, so the order of guidance.Buildings decides between
            // several: if the second and the fifth fit, the second is returned and the fifth is
            // never tested.
            foreach (var building in guidance.Buildings)
                if (isWanted(building)) return building;
            return null;
        }
    }
}
