using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Walks the player through one order, with the others out of the way until the guidance ends.</summary>
public static class OrderBoardSteps
{
    extension(GuidanceController guidance)
    {
        /// <summary>Leaves one order on the board, or none. The server keeps them all.</summary>
        public void RemoveOrderBoardEntriesAction(Id<OrderboardSlotType> orderBoardId, int exemptedOrderId = -1)
        {
            var boards = guidance.Get<IOrderBoardService>();
            boards.ShowOnlyOrder(orderBoardId.Value, exemptedOrderId);
            guidance.UndoAtEnd(() => boards.ShowOnlyOrder(orderBoardId.Value, null));
        }

        /// <summary>Lets the notes of the open market look locked, or as they are.</summary>
        /// <param name="exemptedOrderId">Stays as it is; -1 for none.</param>
        public void ShowHideOrderBoardEntriesAction(int exemptedOrderId = -1, bool show = false)
        {
            var notes = guidance.FindElements(UiElementType.OrderSelectionEntryItem);
            if (notes is []) throw guidance.Failure("Could not find any registered OrderSelectionEntryItem!");
            foreach (var note in notes)
            {
                if (note is not { UiRect: OrderSelectionEntry entry, Data: OrderSelectionEntryData data }) continue;
                if (data.OrderId == exemptedOrderId) continue;
                entry.HideEntry(!show);
                if (!show) guidance.UndoAtEnd(() => entry.HideEntry(false));
            }
        }

        public OrderBoardItemData GetOrderBoardItemDataFromUiRectObjectAction(UiNode? orderBoardItemUiRectToUse)
        {
            if (orderBoardItemUiRectToUse is null) throw guidance.Failure("No UiRect has been set!");
            return (orderBoardItemUiRectToUse as OrderBoardItem)?.CurrentData
                ?? throw guidance.Failure("Could not find an OrderBoardItem component on the game object!");
        }

        /// <summary>The panel stays until the player uses it or closes it.</summary>
        /// <param name="crateUiRect">What it is about.</param>
        /// <param name="canShowCouponsAndHelp">Off, it offers only the plain way to fill the crate.</param>
        public void ShowOrderBoardContextPanelAction(UiNode? crateUiRect, bool canShowCouponsAndHelp = false)
        {
            if (crateUiRect is null) throw guidance.Failure("No rect transform of the crate has been set!");
            if (crateUiRect is not OrderBoardItem { CurrentData: { } crate })
                throw guidance.Failure("Could not find an OrderBoardItem component on the game object!");
            var boards = guidance.Get<IOrderBoardService>();
            var board = guidance.Get<IBalancingDataService>()
                .Current.OrderboardSlots[new Id<OrderboardSlotType>(crate.OrderBoardBalancingId)];
            var at = new OrderBoardContextPosition(crateUiRect.WindowBounds, ShowContextMenuUpward: false);
            var panel = new OrderBoardContextPanel(board, crate, at, boards)
            {
                CanShowCouponsAndHelp = canShowCouponsAndHelp,
            };
            guidance.OpenDialogAction(panel);
        }

        /// <summary>Presses a crate in the player's place.</summary>
        public void TriggerClickOnOrderBoardCrate(UiNode? crateUiRect)
        {
            if (crateUiRect is OrderBoardItem crate) Guard.InBackground(crate.PressAsync);
            else Log.Error(nameof(TriggerClickOnOrderBoardCrate), $"{crateUiRect?.Path} is no crate.");
        }
    }
}
