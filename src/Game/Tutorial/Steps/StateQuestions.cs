/*
 * Answers questions about the present state of the game for a tutorial guidance. Unlike the
 * conditions that listen for events, these read a service, the registered UI elements or the
 * design data at the moment of the call and return a plain result, so a caller that wants to
 * notice a change must ask again. The island questions build on the feature questions, and the
 * storage question for several buildings on the one for a single building. Nothing here changes
 * state.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Guilds.Projects;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Quests.Friendships;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>
/// Chooses which question GameStateCondition puts to the globals service about the given flags.
/// </summary>
public enum FlagCheckType { AreAllSet = 0, IsAnySet = 1 }

/// <summary>How things stand now: what is open, unlocked, chosen or stored.</summary>
public static class StateQuestions
{
    extension(GuidanceController guidance)
    {
        // ---- Screen and camera ----

        public bool CameraHasFollowModeCondition() => guidance.Get<IGameCamera>().IsFollowing;

        // With the defaults it asks whether all of Everything is set, so callers will normally
        // name the flags they mean. Any check type other than AreAllSet is treated as IsAnySet.
        public bool GameStateCondition(
            TidewoodFlag gameState = TidewoodFlag.Everything, FlagCheckType checkType = FlagCheckType.AreAllSet)
        {
            var modes = guidance.Get<ITidewoodGlobalsService>();
            return checkType == FlagCheckType.AreAllSet ? modes.AreAllSet(gameState) : modes.IsAnySet(gameState);
        }

        // Asks for the whole dialog category, while the IsDialogOpenCondition overloads ask for
        // one particular view.
        public bool IsAnyDialogOpenCondition() =>
            guidance.Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog);

        // A dialog counts as open as long as its identifier exists in the identifier service.
        public bool IsDialogOpenCondition(UiIdentifier uiIdentifier) =>
            guidance.Get<IUiIdentifierService>().Exists(uiIdentifier);

        public bool IsDialogOpenCondition<TView>() where TView : View =>
            guidance.IsDialogOpenCondition(UiIdentifier.Of<TView>());

        // One registered element of the type is enough; how many there are makes no difference.
        public bool UiElementRegisteredCondition(UiElementType desiredType) =>
            guidance.FindElements(desiredType) is not [];

        // Gives the same answer as UiElementRegisteredCondition, to which it hands over, so a
        // change there applies here too.
        public bool IsUiElementRegisteredCondition(UiElementType targetUiElementType) =>
            guidance.UiElementRegisteredCondition(targetUiElementType);

        /// <summary>Whether the open tab of the build menu lists it.</summary>
        /// <param name="buildingId">The first level of a building.</param>
        public bool ConstructionTabOfBuildingSelectedCondition(Id<BuildingType> buildingId) =>
            guidance.FindConstructionTab(buildingId) is Toggle { IsOn: true };

        // Reads the value once; it doesn't subscribe to it.
        public bool ScriptableConditionFulfilled(IValue<bool> condition) => condition.Current;

        // ---- Features and islands ----

        public bool IsFeatureUnlockedCondition(Id<FeatureUnlockType> feature) =>
            guidance.Get<IFeatureUnlockService>().IsFeatureUnlocked(feature);

        public bool CanFeatureBeUnlockedCondition(Id<FeatureUnlockType> feature) =>
            guidance.Get<IFeatureUnlockService>().CanFeatureBeUnlocked(feature);

        // The && binds tighter than the ||: an island is unlocked if it always is, or if it has an
        // unlock feature and that is unlocked. One that has no feature and isn't always unlocked
        // answers false.
        public bool IsIslandUnlockedCondition(BuildingGroundType island) =>
            island.IsAlwaysUnlocked || island.UnlockFeatureId is { } id && guidance.IsFeatureUnlockedCondition(id);

        // An island that is always unlocked answers true here as well, so true doesn't mean that
        // there is still something to unlock.
        public bool CanIslandBeUnlockedCondition(BuildingGroundType island) =>
            island.IsAlwaysUnlocked || island.UnlockFeatureId is { } id && guidance.CanFeatureBeUnlockedCondition(id);

        // True only if both questions above say no. An island that has no unlock feature and isn't
        // always unlocked therefore ends up here, as does one whose feature is neither unlocked
        // nor ready to be.
        public bool IsIslandLockedAndCannotBeUnlockedCondition(BuildingGroundType island) =>
            !guidance.IsIslandUnlockedCondition(island) && !guidance.CanIslandBeUnlockedCondition(island);

        // Compares with the island in view, which says nothing about whether that island is
        // unlocked.
        public bool IsViewOnIslandCondition(Id<BuildingGroundType> island) =>
            guidance.Get<ITidewoodGlobalsService>().ActiveIslandViewId == island.Value;

        // ---- People ----

        public bool FindGreetableNpcCondition(out Id<NpcType> targetNpcId) =>
            guidance.Get<IFriendshipService>().Interactions.IsGreetableFriendshipNpcAvailable(out targetNpcId);

        public bool IsPlayerInGuildCondition() => guidance.Get<IGuildService>().IsPlayerInGuild;

        // The order of the checks matters: membership comes first, so the member list is consulted
        // only for a player in a guild. A player whose entry isn't found there counts as no leader
        // rather than as an error.
        public bool IsPlayerGuildLeaderCondition()
        {
            var guild = guidance.Get<IGuildService>();
            return guild.IsPlayerInGuild
                && guidance.Get<IGuildMemberManagement>()
                    .TryGetMemberInfoById(guidance.Get<IPlayerService>().PlayerId.Current, out var member)
                && member.Role == GuildRoleType.Leader;
        }

        public bool IsGuildProjectRunning() => guidance.Get<IGuildProjectManagement>().TryGetRunningProject(out _);

        // Uses the same filter and defaults as
        // FindNewestInboxMessageOfTypeWithAttachmentStateAction, so it can be asked first to avoid
        // that method's failure when no letter matches.
        public bool HasInboxMessageOfTypeWithAttachmentStateCondition(
            InboxMessageType inboxMessageType = InboxMessageType.SystemMessage,
            InboxMessageAttachmentStateType attachmentState = InboxMessageAttachmentStateType.ContainsAttachments) =>
            guidance.Get<IInboxService>().GetInboxMessageTitles(title =>
                title.MessageType == inboxMessageType && title.AttachmentState == attachmentState).Count > 0;

        public bool IsSpotlightOfferCategoryActiveCondition() =>
            guidance.Get<IPaymentOfferService>().TryGetActiveSpotlightOffers(out _);

        // ---- Buildings ----

        public bool IsBuildingPartOfSpecificBuildingGroup(
            Id<BuildingGroupType> targetBuildingGroup, IEnumerable<BuildingGroupType> buildingGroups) =>
            buildingGroups.Any(group => group.Id == targetBuildingGroup);

        // A building can lie in the inventory under either of two items, and one of either is
        // enough: amounts of 0 and 1 give true, 0 and 0 give false.
        public bool IsBuildingStoredCondition(BuildingType targetBuilding)
        {
            var inventory = guidance.Get<IPlayerInventoryService>();
            return inventory.GetAmount(targetBuilding.StoredItem) > 0 || inventory.GetAmount(targetBuilding.Item) > 0;
        }

        /// <summary>The first that is in the storage; null if none is.</summary>
        public BuildingType? IsAnyBuildingStoredCondition(IEnumerable<BuildingType> targetBuildings) =>
            targetBuildings.FirstOrDefault(building => guidance.IsBuildingStoredCondition(building));

        /// <summary>What the player chose last in such a building; before that, the first it offers.</summary>
        public bool IsRecipeGroupSelectedCondition(BuildingType building, Id<RecipeGroupType> recipeGroupIdToCompare) =>
            guidance.Get<IProductionService>()
                .TryGetLastSelectedRecipeGroupId(building.BuildingGroupId, out var selected)
                ? selected == recipeGroupIdToCompare
                : guidance.Design.Levels.Recipes(building.Id) is [var first, ..]
                    && first.Group == recipeGroupIdToCompare;
    }
}
