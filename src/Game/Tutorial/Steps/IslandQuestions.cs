/*
 * Turns events of the island into conditions that a guidance can wait for, each by handing an
 * event type to Hear. Where a certain island or recipe is meant, a handler compares ids and sets
 * the condition with |=, so a later event that doesn't match can't make it false again. None
 * checks what is already the case, so ask before the event can come.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>What happens on the island, from the question on.</summary>
public static class IslandQuestions
{
    extension(GuidanceController guidance)
    {
        public HeardCondition CameraReachedTargetCondition() => guidance.Hear<CameraReachedTargetEvent>();

        public HeardCondition InteractedWithObjectCondition() => guidance.Hear<InteractedWithObjectEvent>();

        public HeardCondition TutorialPointerTappedCondition() => guidance.Hear<TutorialPointerTappedEvent>();

        /// <summary>Whether the player has tapped the lock of an island that can be opened.</summary>
        public HeardCondition WasUnlockableIslandTappedCondition(BuildingGroundType buildingGroundBalancingAsset) =>
            guidance.Hear<UnlockableIslandTappedEvent>((condition, tapped) =>
                condition.IsTrue |= tapped.FeatureId == buildingGroundBalancingAsset.UnlockFeatureId);

        // No recipe is compared here, unlike in ProductionFinishedCondition.
        public HeardCondition ProductionStartedCondition() => guidance.Hear<ProductionStartedEvent>();

        public HeardCondition ProductionCollectedCondition() => guidance.Hear<ProductionCollectedEvent>();

        // An event whose production data can't be had leaves the condition as it was, and its
        // recipe isn't read.
        public HeardCondition ProductionFinishedCondition(Id<RecipeType> recipeId) =>
            guidance.Hear<ProductionFinishedEvent>((condition, finished) =>
                condition.IsTrue |= finished.TryGetProductionData(out var products) && products.Recipe.Id == recipeId);
    }
}
