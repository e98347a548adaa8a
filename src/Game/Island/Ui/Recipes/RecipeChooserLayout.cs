/*
 * Arranges the cards, the variant picker and the work column in a row, and fills that column with
 * the name, time, costs and gains of a recipe. The constructor builds the tree once from controls
 * that are made before its body runs. The chooser wires the public controls and calls Show
 * whenever the recipe or the portions change; Show replaces only the texts and the item row.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>The recipes of a building, and beside them what the chosen one takes and brings.</summary>
sealed class RecipeChooserLayout : Row
{
    const float ItemSize = 84;

    static readonly TextStyle Title = TextStyles.Heading with { Align = TextAlign.Left };

    readonly Localizer name = new() { Style = Title, MaxLines = 1, Grow = 1 }, time = new();
    readonly Row items = new() { Height = 111, Spacing = 9, Gather = Align.Center };

    public RecipeChooserLayout(IReadOnlyList<RecipeCard> cards)
    {
        var clock = new Caption { Icon = "time", IconSize = 36, Label = time };
        var work = new Column
        {
            Width = 540, Spacing = 3,
            Children =
            [
                new Row { Height = 45, Spacing = 12, Margin = new(9, 0), Children = [name, clock] },
                items,
                new Row { Spacing = 15, Children = [Portions, Start, StartAll] },
            ],
        };
        var tray = new Panel { Style = Plates.Tray, Padding = 12 };
        tray.Add(new Row { Spacing = 12, Children = cards });
        (Spacing, Children) = (24, [tray, Variants, work]);
    }

    public VariantPicker Variants { get; } = new();

    public Stepper Portions { get; } = new() { Min = 1, NumberWidth = 66 };

    public Button Start { get; } = new()
    {
        Colors = Palette.Orange, Grow = 1, Components = [new Shortcut(BuildingInput.StartWork)],
    };

    /// <summary>In all idle buildings of this kind.</summary>
    public Button StartAll { get; } = new() { Width = 135 };

    /// <summary>
    /// Costs and gains come ready for all portions, whereas the time is worked out here from the
    /// stepper, so Portions must be set before the call.
    /// </summary>
    public void Show(RecipeType recipe, IEnumerable<ItemAmount> costs, IEnumerable<ItemAmount> gains)
    {
        name.Shows = LocalizerParams.CreateText(recipe.NameKey());
        // A recipe with a time of 90 and 3 portions shows 270.
        time.Shows = LocalizerParams.CreateDurationFixed((double)recipe.ProductionTime * Portions.Value);
        // Empties the row first, or each call would append to the items of the last one.
        items.DestroyChildren();
        foreach (var cost in costs) items.Add(new ItemRequirementDisplay(cost, ItemSize));
        items.Add(new SignView(SignShape.Right, Palette.Groove, 48));
        foreach (var gain in gains) items.Add(new ItemDisplay(gain, ItemSize));
    }
}
