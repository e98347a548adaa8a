/*
 * Lets a guidance open and close the game's dialogs. The opening steps share one pattern: they
 * fetch the service and the values they need while the step runs, and then start the dialog's task
 * through Guard.InBackground without awaiting it. So a precondition checked here throws in the
 * step itself and fails the guidance, while the outcome of the dialog is dropped. The closing
 * steps call their services directly.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Survey;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Inbox.Ui;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Friendships;
using Kestrel.Tidewood.Game.Quests.Npcs;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>
/// Opens and closes dialogs. The guidance goes on at once, and a dialog stays until the player or another step closes
/// it.
/// </summary>
public static class DialogSteps
{
    extension(GuidanceController guidance)
    {
        // The view's answer doesn't reach the caller, so this suits dialogs whose answer the
        // guidance doesn't need.
        public void OpenDialogAction<T>(View<T> dialogUiViewAsset)
        {
            var views = guidance.Get<IUiStackingService>();
            Guard.InBackground(() => views.AskAsync(dialogUiViewAsset));
        }

        public void OpenInboxDialogAction(InboxDialogTabType inboxDialogTabType = InboxDialogTabType.Inbox)
        {
            var dialog = new InboxDialog();
            guidance.OpenDialogAction(dialog);
            // Acts on the dialog object that was just opened. That works because OpenDialogAction
            // returns without waiting for the dialog's answer.
            dialog.ShowTab(inboxDialogTabType);
        }

        public void OpenOwnPlayerProfileDialogAction()
        {
            var self = guidance.Get<IPlayerService>().PlayerId.Current;
            Guard.InBackground(() => new ProfileDialogOpener(guidance.Stage).ShowProfileAsync(self));
        }

        public void OpenFriendshipDialogAction(Id<NpcType> npcId)
        {
            var friendships = guidance.Get<IFriendshipService>();
            // A resident who isn't found counts as nowhere, and so does one whose OccupationTicket
            // is 0.
            var isSomewhere = guidance.Get<INpcService>().Find(npcId) is { } resident
                && resident.Get<NpcActiveOccupation>().ActiveOccupation.OccupationTicket != 0;
            // Both the friendship and the whereabouts are required; if either is missing, the step
            // fails before anything opens.
            if (!friendships.TryGetFriendshipForNpc(npcId, out var friendship) || !isSomewhere)
                throw guidance.Failure();
            Guard.InBackground(() => friendships.ShowFriendshipDialogAsync(new(npcId), friendship));
        }

        public void OpenGuildDialogAction(GuildDialogTabType tabToSelect = GuildDialogTabType.Automatic)
        {
            var guilds = guidance.Get<IGuildService>();
            Guard.InBackground(() => guilds.OpenGuildDialogAsync(tabToSelect));
        }

        /// <summary>Does what choosing the quest does: a new one begins, a completed one is finished.</summary>
        public void OpenQuestDetailsAction(int questId)
        {
            var quests = guidance.Get<IQuestService>().DefaultQuests;
            // Read while the step runs, so the quest gets the window's centre as it is now.
            var middle = guidance.Get<UiRoot>().WindowBounds.Center;
            Guard.InBackground(() => quests.InteractWithQuestAsync(questId, shouldOpenQuestDetails: true, middle));
        }

        // The id goes on unchecked; OpenNonVehicleOrderBoardDialog is the variant that looks it up
        // first.
        public void OpenOrderBoardDialogAction(Id<OrderboardSlotType> orderBoardBalancingId)
        {
            var boards = guidance.Get<IOrderBoardService>();
            Guard.InBackground(() => boards.OpenVehicleOrderBoardDialogAsync(orderBoardBalancingId.Value));
        }

        /// <summary>The same for the market and an event's customers.</summary>
        public void OpenNonVehicleOrderBoardDialog(Id<OrderboardSlotType> orderBoardBalancingId)
        {
            // An id that the design data doesn't know fails the step at once, before the
            // background call starts.
            if (guidance.Get<IBalancingDataService>().Current.OrderboardSlots.Find(orderBoardBalancingId) is null)
                throw guidance.Failure();
            guidance.OpenOrderBoardDialogAction(orderBoardBalancingId);
        }

        /// <param name="targetTab">Null for the first.</param>
        public void OpenShopDialogAction(
            ShopTabIdentifier? targetTab = null, ShopClickOption shopClickOption = ShopClickOption.QuestShowMe)
        {
            // Reported before the dialog is asked for, so the click is sent to tracking whatever
            // becomes of the dialog.
            guidance.Get<IShopTrackingService>().ShopClicked(shopClickOption);
            var dialogs = guidance.Get<IPaymentDialogService>();
            Guard.InBackground(() => dialogs.ShowShopDialogAsync(targetTab));
        }

        public void OpenSpotlightDialogAction()
        {
            // The spotlight offer is tracked as a shop click too, with an option that the caller
            // can't choose.
            guidance.Get<IShopTrackingService>().ShopClicked(ShopClickOption.QuestShowMe);
            var dialogs = guidance.Get<IPaymentDialogService>();
            Guard.InBackground(() => dialogs.ShowSpotlightOfferDialogAsync());
        }

        /// <summary>Asks the player to take part in the survey.</summary>
        public void OpenUrlAction()
        {
            // The caller has no address to pass, in spite of the general name: what opens is the
            // survey's page.
            var survey = new SurveyPage(guidance.Stage.Tools);
            Guard.InBackground(survey.OpenAsync);
        }

        // The result of the attempt is dropped, so the guidance goes on whether or not a dialog
        // was closed.
        public void CloseDialogAction(UiIdentifier dialogIdentifier) =>
            guidance.Get<IUiIdentifierService>().TryForceCloseDialog(dialogIdentifier);

        // Closes by category, so what is stacked under a category other than Dialog isn't
        // addressed.
        public void CloseAllDialogsAction() =>
            guidance.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
    }
}
