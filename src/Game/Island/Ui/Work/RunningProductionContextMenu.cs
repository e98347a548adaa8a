/*
 * Builds the row for a running production: its outputs, the recipe's name over a time bar, a
 * reminder button and, where the recipe allows it, buttons to skip and cancel. OnCreated assembles
 * it once from the building's ProductionData and TimerData, so both must be present.
 * RecipeNameDisplay makes the title from the recipe alone.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

/// <summary>What a building is making, how long that still takes, and how to end it earlier.</summary>
sealed class RunningProductionContextMenu(Entity building) : ShrinkToFit
{
    protected override void OnCreated()
    {
        var recipe = building.Get<ProductionData>().Recipe;
        var row = Add(new Row
        {
            Spacing = 21, Align = Align.Center,
            Children =
            [
                new ProductionOutputDisplays(building),
                new Column
                {
                    Width = 450, Spacing = 9, AlignY = Align.Center,
                    Children = [new RecipeNameDisplay(recipe), new ProductionTimeDisplay(building.Get<TimerData>())],
                },
            ],
        });
        row.Add(new SetProductionReminderButton(building));
        // One flag governs both buttons below: what can't be skipped can't be cancelled here
        // either. The reminder is added before this check and so is offered for every recipe.
        if (!recipe.CanSkipProduction) return;
        row.Add(new ProductionSkipButton(building));
        row.Add(new ProductionCancelButton(building));
    }
}

/// <summary>A constant production also tells how often it yields.</summary>
sealed class RecipeNameDisplay : Localizer
{
    public RecipeNameDisplay(RecipeType recipe)
    {
        Style = TextStyles.Heading with { Align = TextAlign.Left };
        MaxLines = 1;
        var name = LocalizerParams.CreateText(recipe.NameKey());
        var interval = LocalizerParams.CreateDurationFixed(recipe.ProductionTime);
        // The name is nested as a parameter in the longer text, followed by the interval. An
        // ordinary recipe shows the bare name.
        Shows = recipe.HasConstantProduction ? LocalizerParams.CreateText("work.constant", name, interval) : name;
    }
}
