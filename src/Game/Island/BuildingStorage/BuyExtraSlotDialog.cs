/*
 * Shows the price of the next slot and unlocks the storage's research when the player agrees.
 * OnCreated puts the first cost on the button and any others in a row among the words. A press
 * goes through ConfirmGemsAsync before the unlock, and the dialog completes with whether the slot
 * was bought.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Research;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>Sells one more slot from the storage list. A price in gems is confirmed first.</summary>
sealed class BuyExtraSlotDialog(BuildingStorageBuySlotData slot) : View<bool>
{
    DesignData Design => Get<IBalancingDataService>().Current;

    protected override void OnCreated()
    {
        var storage = slot.Storage;
        var text = new Localizer(storage.TextKey("slot"), Get<IPlayerService>().IslandPlace(slot.IslandId));
        // There must be at least one cost. Of 100 coins, 5 gems and 2 of another item, the button
        // shows the 100 and the row the other two.
        var cost = slot.ResearchRequirements[0];
        var buy = new Button
        {
            Colors = cost.Item == Design.Constants.HardCurrency ? Palette.Violet : Palette.Green,
            Icon = Design.IconOf(Design.Items[cost.Item]),
            Label = new Localizer { Shows = cost.Amount },
            ActionAsync = OnBuyButtonClickedAsync,
        };
        var icon = new IconView(storage.Icon, 168) { Align = Align.Center };
        var frame = Add(new StorageDialogFrame(storage.Icon, "shed.slot.title", icon, text, buy));
        frame.Picture.Add(new Badge(new Localizer("bonus.more", 1)));
        UiNode[] furtherCosts =
            [.. slot.ResearchRequirements.Skip(1).Select(further => new ItemRequirementDisplay(further, 72))];
        if (furtherCosts is not []) frame.Words.Insert(1, new Row { Gather = Align.Center, Children = furtherCosts });
    }

    /// <summary>
    /// Saying no to the gems skips the unlock and completes with false, so this dialog ends too.
    /// </summary>
    async Task OnBuyButtonClickedAsync() => Complete(
        await ConfirmGemsAsync() && (await Get<IResearchService>().TryToUnlockResearchAsync(slot.ResearchId)).IsMet());

    async Task<bool> ConfirmGemsAsync()
    {
        // Searches all the costs, so gems in second place are confirmed as well, though the button
        // is then green.
        var gems = slot.ResearchRequirements.FirstOrDefault(cost => cost.Item == Design.Constants.HardCurrency);
        // Without a cost in gems the default has the amount 0, and there is nothing to confirm.
        if (gems.Amount == 0) return true;
        // Opens while this dialog is still there, and is disposed on return whatever the answer.
        await using var view = Get<IUiStackingService>().Open(new SingleCostRewardConfirmationDialog());
        var result = await view.Instance
            .GetConfirmationResultAsync(gems, 1, slot.Storage.Icon, LocalizerParams.CreateText("shed.slot.title"));
        return result == DialogProcessType.Completed;
    }
}
