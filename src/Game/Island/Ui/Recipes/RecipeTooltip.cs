using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>How long a recipe takes in its building, and what one portion costs there.</summary>
sealed class RecipeTooltip(ProductionItemViewData row) : PictureTooltip
{
    /// <summary>Whether to say that it takes nothing that could run out.</summary>
    public bool IsUnlimited { get; init; }

    protected override UiNode Picture => new IconView(row.Recipe.Icon, PictureSize);

    protected override TooltipTitled Text
    {
        get
        {
            var text = new TooltipTitled(LocalizerParams.CreateText(row.Recipe.NameKey()));
            text.AddFact("clock", ProductionTimeText.Of(row.Recipe.ProductionTime));
            if (IsUnlimited) text.AddFact("infinity", LocalizerParams.CreateText("production.unlimited"));
            if (!row.IsEnabled) text.AddFact("lock", row.Recipe.LockedText);
            text.AddRow(DisplaysOf(Get<IProductionService>().GetRecipeCosts(row.Entity, row.Recipe), 66));
            return text;
        }
    }

    /// <summary>A happy island can take all of a small price; a bare 0 would look like a mistake.</summary>
    public static IEnumerable<UiNode> DisplaysOf(IReadOnlyList<ItemTransaction> costs, float size)
    {
        var free = LocalizerParams.CreateText("displays.free");
        if (costs is []) yield return new Localizer { Shows = free, Style = TextStyles.Soft };
        var isFree = costs.All(cost => cost.Amount == 0);
        foreach (var cost in costs)
        {
            var display = isFree ? new ItemDisplay(size: size) : new ItemRequirementDisplay(cost, size);
            if (isFree) display.Setup(cost.Item, free);
            yield return display;
        }
    }
}
