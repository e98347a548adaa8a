using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

public enum CostButtonType { Unknown, Free, SoftCurrency, HardCurrency, OtherCost }

/// <summary>
/// A button with a label and all that its action costs, in the colour of the currency; blue while some is lacking. Gems
/// take a second press if the player wants that. The action itself checks whether the player can pay, and pays.
/// </summary>
public class CostButton : Button
{
    readonly Localizer text = new() { MaxLines = 1 };
    readonly Row prices = new() { Spacing = 15 };
    readonly DoubleTapBehavior gemConfirmation = new(DoubleTapButtonType.SpendingGems);

    public CostButton()
    {
        Label = text;
        Caption.Spacing = 18;
        Caption.Add(prices);
        Add(gemConfirmation);
    }

    /// <summary>What it does, such as "Buy". With neither this nor a cost it says "Free".</summary>
    public LocalizerParams? Text
    {
        get;
        set
        {
            field = value;
            if (IsEnabled) Show();
        }
    }

    public IReadOnlyList<ItemTransaction> Costs
    {
        get;
        set
        {
            if (field.SequenceEqual(value)) return;
            field = [.. value];
            if (!IsEnabled) return;
            BeNew();
            Show();
        }
    } = [];

    /// <summary>What the action takes besides, where that is shown beside the button.</summary>
    public IReadOnlyList<ItemTransaction> FurtherCosts
    {
        get;
        set
        {
            if (field.SequenceEqual(value)) return;
            field = [.. value];
            if (!IsEnabled) return;
            BeNew();
            ShowColors();
        }
    } = [];

    /// <summary>For the usual single cost.</summary>
    public ItemTransaction? Cost
    {
        get => Costs.Count > 0 ? Costs[0] : null;
        set
        {
            if (value != Cost || Costs.Count > 1) Costs = value is { } cost ? [cost] : [];
        }
    }

    /// <summary>Who pays: prices turn red while this inventory holds too little.</summary>
    public InventoryTypes InventoryType { get; init; }

    /// <summary>While nothing is lacking.</summary>
    protected virtual Gradient PayingColors => ColorsOf(Design, Costs.Count > 0 ? Costs : FurtherCosts);

    /// <summary>Whether a press spends at once, rather than leading to a question.</summary>
    protected virtual bool SpendsAtOnce => true;

    /// <summary>Gems among the costs decide the look; coins only if nothing else is asked for.</summary>
    public static CostButtonType GetCostButtonTypeForCost(DesignData design, IReadOnlyList<ItemTransaction> costs) =>
        costs.Any(cost => cost.Item == design.Constants.HardCurrency) ? CostButtonType.HardCurrency
        : costs.Count > 0 && costs.All(cost => cost.Item == design.Constants.SoftCurrency) ? CostButtonType.SoftCurrency
        : CostButtonType.OtherCost;

    public static Gradient ColorsOf(DesignData design, IReadOnlyList<ItemTransaction> costs) =>
        GetCostButtonTypeForCost(design, costs) switch
        {
            CostButtonType.SoftCurrency => Palette.Green,
            CostButtonType.HardCurrency => Palette.Violet,
            _ => Palette.Orange,
        };

    public void SetCostDisplay(LocalizerParams? label, params IReadOnlyList<ItemTransaction> costs)
    {
        Text = label;
        Costs = costs;
    }

    /// <summary>In place of one action: one for each kind of cost.</summary>
    public void SetButtonCallbacks(Action soft, Action hard, Action other) => Action = () =>
    {
        var callback = GetCostButtonTypeForCost(Design, Costs) switch
        {
            CostButtonType.SoftCurrency => soft,
            CostButtonType.HardCurrency => hard,
            _ => other,
        };
        callback();
    };

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => ShowColors());
        BeNew();
        Show();
    }

    DesignData Design => Get<IBalancingDataService>().Current;

    void Show()
    {
        ShowColors();
        text.Shows = Text ?? (Costs.Count == 0 ? LocalizerParams.CreateText("displays.free") : null);
        prices.DestroyChildren();
        foreach (var cost in Costs)
            prices.Add(new ItemAmountDisplay(cost)
            {
                LackingStyle = TextStyles.Lacking(34), InventoryType = InventoryType,
            });
        prices.Active = Costs.Count > 0;
        var spendsGems = Costs.Any(cost => cost.Item == Design.Constants.HardCurrency && cost.Amount > 0);
        gemConfirmation.SetDoubleTap(spendsGems && SpendsAtOnce);
    }

    /// <summary>What is lacking can be had first: that leads somewhere else.</summary>
    void ShowColors()
    {
        var payer = InventoryType.ServiceOn(Stage);
        var isLacking = Costs.Concat(FurtherCosts).Any(cost => payer.GetAmount(cost.Item) < cost.Amount);
        Colors = isLacking ? Palette.Blue : PayingColors;
    }
}
