/*
 * Two buttons that end a running production early, one by skipping the rest and one by cancelling
 * it. Both start their request at the production service and hand its task, with the building, to
 * the selection service. Only the cancel button asks first.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

sealed class ProductionSkipButton : SkipButton
{
    /// <summary>
    /// The end time is read once, here, so the building must already have its TimerData.
    /// </summary>
    public ProductionSkipButton(Entity building)
        : base(SkipTimerType.Production, (int)building.Get<TimerData>().EndTimestamp)
    {
        MinWidth = 165;
        AlignY = Align.Center;
        ActionAsync = () => Get<IBuildingSelection>()
            .UnselectAfterAsync(building, Get<IProductionService>().SkipProductionAsync(building));
        Add(new UiElementRegisterer(UiElementType.ProductionSkipButton));
    }
}

sealed class ProductionCancelButton : Button
{
    public ProductionCancelButton(Entity building)
    {
        Label = new Localizer("work.stop");
        Colors = Palette.Red;
        AlignY = Align.Center;
        ActionAsync = () => CancelAsync(building);
    }

    async Task CancelAsync(Entity building)
    {
        var question = new ConfirmDialog("work.cancel");
        // Takes the question back if the production ends while it is open, so that a late "yes"
        // can't cancel something already finished.
        question.Add(new CloseCancelConfirmationDialogAfterProductionIsFinished(building));
        // A "no" ends here with nothing sent, whether it came from the player or from the
        // component above.
        if (!await Get<IUiStackingService>().AskAsync(question)) return;
        await Get<IBuildingSelection>()
            .UnselectAfterAsync(building, Get<IProductionService>().CancelProductionAsync(building));
    }
}
