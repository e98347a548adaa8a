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
    /// <summary>Whether to say that it takes nothing that could run out.</summary>
    public bool IsUnlimited { get; init; }

    protected override UiNode Picture => new IconView(recipe.Icon, PictureSize);

    protected override TooltipTitled Text
    {
        get
        {
            var text = new TooltipTitled(CreateText(recipe.NameKey()));
            text.AddFact("clock", recipe.ProductionTime > 0
                ? CreateDurationFixed(recipe.ProductionTime)
                : CreateText("production.instant"));
            if (IsUnlimited) text.AddFact("infinity", CreateText("production.unlimited"));
            text.AddRow(recipe.Cost.Select(cost => new ItemRequirementDisplay(cost, 66)));
            return text;
        }
    }
}
