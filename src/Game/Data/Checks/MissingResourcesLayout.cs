using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Checks;

/// <summary>Of the three buttons, only one is shown.</summary>
sealed class MissingResourcesLayout : DialogFrame
{
    public MissingResourcesLayout(DesignData design, IReadOnlyList<ItemTransaction> missing, string hintKey)
    {
        Icon = "basket";
        Title = new Localizer("missing.title");
        MinWidth = 840;
        Gems = new InventoryDisplay(design.Constants.HardCurrency) { AlignY = Align.Center };
        Children =
        [
            new Row
            {
                Gather = Align.Center, Spacing = 24,
                Children = [.. missing.Select(item => new ItemDisplayWithName(design, item))],
            },
            new Localizer(hintKey) { MaxWidth = 750, AlignX = Align.Center },
            new Row
            {
                Gather = Align.Center, Spacing = 36, Margin = new(0, 9, 0, 0), Children = [Gems, Buy, Shop, Leave],
            },
        ];
    }

    /// <summary>What the player has.</summary>
    public UiNode Gems { get; }

    public CostButton Buy { get; } = new()
    {
        Text = LocalizerParams.CreateText("missing.pay"), MinWidth = 300,
    };

    public Button Shop { get; } = new() { Icon = "stall", Label = new Localizer("missing.toShop"), MinWidth = 300 };

    public Button Leave { get; } = new()
    {
        Label = new Localizer("missing.leave"), MinWidth = 270, Components = [Shortcut.MainButton()],
    };
}
