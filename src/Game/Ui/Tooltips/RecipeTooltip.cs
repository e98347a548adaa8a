/*
 * Fills a picture tooltip for one recipe: its icon beside its name, production time and costs.
 * Time and costs are shown just as the given recipe has them; unlike in ItemTooltip, no building
 * level is looked up here.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>How long something takes to make, and from what.</summary>
/// <param name="recipe">As the building in question makes it.</param>
public sealed class RecipeTooltip(RecipeType recipe) : PictureTooltip
{
    protected override UiNode Picture => new IconView(recipe.Icon, PictureSize);

    protected override TooltipText Text
    {
        get
        {
            // With only a title given, no description line is added.
            var text = new TooltipText(LocalizerParams.CreateText(recipe.NameKey()));
            text.AddFact("clock", LocalizerParams.CreateDurationFixed(recipe.ProductionTime));
            // A recipe that costs nothing gets no row.
            if (recipe.Cost.Count > 0)
                text.Add(new Row { Spacing = 9, Margin = new(0, 9, 0, 0), Children = [.. recipe.Cost.Select(cost => new ItemNeed(cost, 66))] });
            return text;
        }
    }
}
