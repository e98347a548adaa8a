/*
 * Arranges the recipe menu and leaves the decisions to its owner: the variants first, then a
 * column with the title line, the costs and rewards, and the line of buttons. The parts that the
 * owner drives are public properties, while costs, rewards and time stay private and change
 * through the three Set methods. The tree is built once in the constructor, and later updates only
 * change what its nodes hold.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Inputs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

sealed class ProductionItemContextMenuLayout : Row
{
    const float ItemSize = 78;

    /// <summary>
    /// These two rows stay in the tree and only their children are replaced.
    /// </summary>
    readonly Row costs = new() { Spacing = 9 }, rewards = new() { Spacing = 9 };
    readonly Localizer time = new() { MaxLines = 1 };

    public ProductionItemContextMenuLayout()
    {
        // The tooltip's function reads the stack size each time it is called: for 1 portion it
        // gives null, from 2 on the text.
        var clock = new Caption
        {
            Icon = "time", IconSize = 36, Spacing = 6, Label = time,
            Components =
                [new TooltipController(() => StackSize.Value > 1 ? new Localizer("production.together") : null)],
        };
        var stored = new Caption { Icon = "storage", IconSize = 36, Spacing = 6, Label = Storage };
        // Goes into a ShrinkToFit below, because the number of costs and rewards varies while the
        // column stays 630 wide.
        var items = new Row
        {
            Height = 99, Spacing = 9, Gather = Align.Center,
            Children = [costs, new SignView(SignShape.Right, Palette.Groove, 48), rewards],
        };
        // The shortcut is a child of the button, and the property keeps it within reach so that
        // the menu can switch it on and off.
        Start.Add(StartKey);
        Spacing = 18;
        Children =
        [
            Variants,
            new Column
            {
                Width = 630, Spacing = 3,
                Children =
                [
                    new Row { Height = 48, Spacing = 18, Children = [Title, stored, clock, Information] },
                    new ShrinkToFit { Children = [items] },
                    new Row { Spacing = 15, Children = [StackSize, Start, ProduceAll] },
                ],
            },
        ];
    }

    public RecipeVariantContainer Variants { get; } = new();

    public Localizer Title { get; } =
        new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, MaxLines = 1, Grow = 1 };

    public InventoryStorageDisplay Storage { get; } = new() { MaxLines = 1 };

    public Button Information { get; } = new() { Label = "i", Width = 48, Height = 48, Padding = new(0, 0, 0, 6) };

    public IncrementDecrementButtonDisplay StackSize { get; } = new()
    {
        NumberWidth = 66, Components = [new UiElementRegisterer(UiElementType.StackSizeSelectionDisplay)],
    };

    public StartWorkButton Start { get; } = new()
    {
        Grow = 1, Components = [new UiElementRegisterer(UiElementType.StartProductionButton)],
    };

    public Shortcut StartKey { get; } = new(BuildingInput.StartWork);

    public ProductionProduceAllContextMenu ProduceAll { get; } = new();

    public void SetCostDisplays(IReadOnlyList<ItemTransaction> items)
    {
        // Runs again on each change of the amount, so without this the old displays would pile up
        // beside the new ones.
        costs.DestroyChildren();
        foreach (var display in RecipeTooltip.DisplaysOf(items, ItemSize)) costs.Add(display);
    }

    public void SetRewardDisplays(IEnumerable<ItemTransaction> items)
    {
        rewards.DestroyChildren();
        foreach (var item in items) rewards.Add(new ItemDisplay(item, ItemSize));
    }

    /// <summary>
    /// Expects the seconds of the whole stack, not of one portion.
    /// </summary>
    public void SetTimerDisplayText(long seconds) => time.Shows = ProductionTimeText.Of(seconds);
}
