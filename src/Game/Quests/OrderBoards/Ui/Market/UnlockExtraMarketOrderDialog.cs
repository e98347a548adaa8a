/*
 * Shows the price of a further market slot and gives back the player's answer as the view's
 * result. The button completes it with true; the caller that opened the view then requests the
 * unlocking.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;

/// <summary>Asks whether to buy one more slot of the market. It pays nothing itself.</summary>
sealed class UnlockExtraMarketOrderDialog(IReadOnlyList<ItemTransaction> slotCosts) : View<bool>
{
    protected override void OnCreated()
    {
        // Binds the first cost, the one shown and put on the button: of two costs, the second
        // doesn't appear. With an empty list there is nothing to offer, so the view ends at once
        // with its default result, which is false for a bool.
        if (slotCosts is not [var cost, ..])
        {
            CompleteWithDefault();
            return;
        }

        Add(new DialogFrame
        {
            Icon = "pin", Title = new Localizer("orders.slot.title"), Width = 780,
            Children =
            [
                new InventoryDisplay(cost.Item) { AlignX = Align.End },
                new CardStage(new IconView("note", 168))
                {
                    Width = 330, AlignX = Align.Center, Children = [new Badge(new Localizer("displays.gain", 1))],
                },
                new Localizer("orders.slot.text"),
                new CostButton
                {
                    Text = LocalizerParams.CreateText("orders.slot.unlock"), Cost = cost, AlignX = Align.Center,
                    Action = () => Complete(true),
                },
            ],
        });
    }
}
