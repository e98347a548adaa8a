/*
 * Prepares a choice for the player in the build menu, the building storage, the inbox or a
 * production building. Each method first checks that what it needs is there and throws
 * guidance.Failure if not, then makes the selection through a tab, a list controller or a service.
 * A tab that merely doesn't exist for the building is no failure and changes nothing. The inbox
 * takes two steps: one method finds the letter, another selects it in the list.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Inbox;
using Kestrel.Tidewood.Game.Inbox.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Puts the right entry in front of the player: a tab, a letter, a recipe.</summary>
public static class SelectionSteps
{
    extension(GuidanceController guidance)
    {
        /// <summary>If no tab of the open build menu has the building, that stays as it is.</summary>
        public void SelectConstructionDialogTabForBuildingAction(BuildingType? targetBuildingBalancingAsset)
        {
            // No registered tab at all means that the menu isn't there to act on, which fails; a
            // menu without a fitting tab is let pass below.
            if (targetBuildingBalancingAsset is null || guidance.FindElements(UiElementType.ConstructionTab) is [])
                throw guidance.Failure();
            if (guidance.FindConstructionTab(targetBuildingBalancingAsset.Id) is not Tab tab) return;
            tab.SetSilently(false); // The open tab, too, shall fill its list anew and tell that it was chosen.
            tab.SelectTab();
        }

        /// <inheritdoc cref="SelectConstructionDialogTabForBuildingAction"/>
        public void SelectBuildingStorageTabForBuildingAction(BuildingType? targetBuildingBalancingAsset)
        {
            if (targetBuildingBalancingAsset is null || guidance.FindElements(UiElementType.BuildingStorageTab) is [])
                throw guidance.Failure();
            // Storage tabs are asked through their data whether they accept the building. If none
            // does, or the element isn't a Tab, the cast yields null and nothing is selected.
            var tab = guidance.FindElement<BuildingStorageTabData>(UiElementType.BuildingStorageTab,
                data => data.IsBuildingValidForStorageTab(targetBuildingBalancingAsset));
            (tab?.UiRect as Tab)?.SelectTab();
        }

        // Type and attachment state must both match; among those the latest creation time wins.
        // MaxBy gives null for an empty result, which becomes the failure.
        public InboxMessageTitleParam FindNewestInboxMessageOfTypeWithAttachmentStateAction(
            InboxMessageType inboxMessageType = InboxMessageType.SystemMessage,
            InboxMessageAttachmentStateType inboxMessageAttachmentStateType =
                InboxMessageAttachmentStateType.ContainsAttachments) =>
            guidance.Get<IInboxService>()
                .GetInboxMessageTitles(title => title.MessageType == inboxMessageType
                    && title.AttachmentState == inboxMessageAttachmentStateType)
                .MaxBy(title => title.CreationTime)
            ?? throw guidance.Failure();

        /// <param name="uiUiRect">The inbox's list of letters, as found by its kind.</param>
        public void SelectInboxTitleAction(
            InboxMessageTitleParam titleToSelect, UiNode? uiUiRect,
            UiElementType uiElementType = UiElementType.InboxDialogTitleScroller)
        {
            if (guidance.FindElements(uiElementType) is [])
                throw guidance.Failure($"Could not find registered ui element of type {uiElementType}");
            // The controller is searched from the given node upwards, so any node inside the list
            // will do. A null node ends in the same failure as one without the controller.
            var letters = uiUiRect?.FindAbove<InboxTitleScrollerController>()
                ?? throw guidance.Failure("The rectangle has no inbox title scroller controller");
            letters.SelectInboxTitle(titleToSelect);
        }

        /// <summary>The building's production will open at the recipe that makes most of an item.</summary>
        public void PreselectBestRecipeOnBuildingAction(InventoryItemData target, Entity targetBuildingEntity)
        {
            if (!targetBuildingEntity.TryGet<Building>(out var building)) throw guidance.Failure();
            // The recipes are those of the building's present type, hence of its level. If none is
            // chosen the guidance fails here, before either selection is stored.
            var best = guidance.Design.Levels.Recipes(building.Type.Id).MostProductive(target, building.Type)
                ?? throw guidance.Failure();
            var production = guidance.Get<IProductionService>();
            // Both choices are stored under the building group, not the entity, so they aren't
            // confined to this one building. Group and recipe come from the same best recipe and
            // have to be set together to agree.
            production.SetLastSelectedRecipeGroupId(building.Type.BuildingGroupId, best.Group);
            production.SetLastSelectedRecipeId(building.Type.BuildingGroupId, best.Id);
        }
    }
}
