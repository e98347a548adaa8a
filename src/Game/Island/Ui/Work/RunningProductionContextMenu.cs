using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

/// <summary>What a building is making, how long that still takes, and how to end it earlier.</summary>
sealed class RunningProductionContextMenu(Entity building) : ShrinkToFit
{
    static readonly TextStyle Title = TextStyles.Heading with { Align = TextAlign.Left };

    IProductionService Production => Get<IProductionService>();

    protected override void OnCreated()
    {
        var production = building.Get<ProductionData>();
        var recipe = production.Recipe;
        var timer = building.Get<TimerData>();
        var name = LocalizerParams.CreateText(recipe.NameKey());
        var title = recipe.HasConstantProduction
            ? LocalizerParams.CreateText("work.constant", name,
                LocalizerParams.CreateDurationFixed(recipe.ProductionTime))
            : name;

        var row = Add(new Row { Spacing = 21, Align = Align.Center });
        foreach (var output in OutputsOf(production)) row.Add(new ItemDisplay(output));
        row.Add(new Column
        {
            Width = 450, Spacing = 9, AlignY = Align.Center,
            Children = [new Localizer { Shows = title, Style = Title, MaxLines = 1 }, new TimeBar(timer)],
        });
        if (Stage.Tools.Find<IProductionReminderService>() is not null)
            row.Add(new SetProductionReminderButton(building));
        if (!recipe.CanSkipProduction || recipe.HasConstantProduction) return;
        row.Add(new SkipButton(SkipTimerType.Production, (int)timer.EndTimestamp)
        {
            MinWidth = 165, AlignY = Align.Center, ActionAsync = () => DeselectAfter(Production.SkipProductionAsync),
            Components = [new UiElementRegisterer(UiElementType.ProductionSkipButton)],
        });
        row.Add(new Button
        {
            Label = new Localizer("work.stop"), Colors = Palette.Red, AlignY = Align.Center, ActionAsync = CancelAsync,
        });
    }

    /// <summary>Without people and experience. A constant production shows what it brings each time.</summary>
    IEnumerable<ItemAmount> OutputsOf(ProductionData production)
    {
        var design = Get<IBalancingDataService>().Current;
        var portions = production.Recipe.HasConstantProduction ? 1 : production.StackSize;
        return Production.GetProductionRewards(building, production.Recipe, portions).Where(reward =>
            reward.Item != design.Constants.Experience
            && !design.BuildingGrounds.Any(land => reward.Item == land.Workers || reward.Item == land.Experience));
    }

    async Task CancelAsync()
    {
        var question = new ConfirmDialog("work.cancel");
        question.Add(new CloseCancelConfirmationDialogAfterProductionIsFinished(building));
        if (await Get<IUiStackingService>().AskAsync(question)) await DeselectAfter(Production.CancelProductionAsync);
    }

    /// <summary>This panel is gone by the time the answer is there.</summary>
    async Task DeselectAfter(Func<Entity, Task<bool>> command)
    {
        var selection = Get<IBuildingSelection>();
        if (await command(building) && selection.Selected.Current == building) selection.UnselectBuildings();
    }
}
