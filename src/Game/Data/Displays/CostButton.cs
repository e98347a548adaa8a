using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>
/// A button with a price. Its action runs once the player can pay: what is lacking is offered first. The action itself
/// does the paying.
/// </summary>
public class CostButton : Button
{
    static readonly TextStyle
        Enough = TextStyles.On(Palette.Green, 34),
        Lacking = Enough with { Color = Palette.Lacking };

    readonly Localizer price = new();

    public CostButton() => (Colors, Label) = (Palette.Green, price);

    /// <summary>Nothing makes it free.</summary>
    public ItemAmount? Cost
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsEnabled) Show();
        }
    }

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => Show());
        Show();
    }

    protected override async Task RunAsync()
    {
        if (Cost is not { } cost || await Get<IRequirementService>().CanPayAsync(cost)) await base.RunAsync();
    }

    void Show()
    {
        if (Cost is not { } cost)
        {
            (Icon, price.Style, price.Shows) = ("", Enough, LocalizerParams.CreateText("displays.free"));
            return;
        }
        var design = Get<IBalancingDataService>().Current;
        Icon = design.IconOf(design.Items[cost.Item]);
        price.Style = Get<IPlayerInventoryService>().Amount(cost.Item) < cost.Amount ? Lacking : Enough;
        price.Shows = cost.Amount;
    }
}
