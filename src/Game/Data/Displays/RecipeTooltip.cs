using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>How long something takes to make, and from what.</summary>
/// <param name="recipe">As the building in question makes it.</param>
public sealed class RecipeTooltip(RecipeType recipe) : PictureTooltip
{
    protected override UiNode Picture => new IconView(recipe.Icon, PictureSize);

    protected override TooltipTitled Text
    {
        get
        {
            var text = new TooltipTitled(CreateText(recipe.NameKey()));
            if (recipe.ProductionTime > 0) text.AddFact("clock", CreateDurationFixed(recipe.ProductionTime));
            text.AddRow(recipe.Cost.Select(cost => new ItemRequirementDisplay(cost, 66)));
            return text;
        }
    }
}
