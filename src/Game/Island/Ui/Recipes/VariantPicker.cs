/*
 * Offers a recipe's variants as toggles in one group and passes the one switched on to a callback.
 * Show rebuilds the toggles on each call, and the column is active only with two variants or more.
 * VariantToggle pictures its recipe's first cost and the stock of it, read once on creation, and
 * takes its text and plate colours from IsOn.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>Some things can be made in finer or faster ways, too. It shows what each way takes.</summary>
sealed class VariantPicker : Column
{
    /// <summary>Hides where there is nothing to choose.</summary>
    public void Show(IReadOnlyList<RecipeType> variants, RecipeType chosen, Action<RecipeType> choose)
    {
        DestroyChildren();
        (Spacing, Width, Active) = (9, 96, variants.Count > 1);
        var group = new ToggleGroup();
        foreach (var variant in variants)
        {
            var choice = Add(new VariantToggle(variant) { Grow = 1, Group = group });
            // Set before Changed is attached, so marking the initial choice doesn't call choose.
            choice.SetSilently(variant == chosen);
            choice.Changed = isOn =>
            {
                // Switching within the group also turns the former toggle off; only the one turned
                // on may choose.
                if (isOn) choose(variant);
            };
        }
    }
}

sealed class VariantToggle(RecipeType recipe) : Toggle
{
    static readonly PlateStyle Chosen = Plates.Button(Palette.Blue, 30), Other = Plates.Card with { Radius = 30 };

    protected override void OnCreated()
    {
        Padding = new(6, 9);
        Add(new TooltipController(() => new RecipeTooltip(recipe)));
        // Without costs there is no first item to picture; the tooltip is already in place by
        // then.
        if (recipe.Cost is not [var main, ..]) return;
        var design = Get<IBalancingDataService>().Current;
        var taken = new Column { Gather = Align.Center };
        taken.Add(new IconView(design.IconOf(design.Items[main.Item]), 54));
        // Coins are always in sight above.
        if (main.Item != design.Constants.SoftCurrency)
            taken.Add(new Localizer { Shows = Get<IPlayerInventoryService>().Amount(main.Item) });
        Add(taken);
        ShowState();
    }

    protected override void ShowState() =>
        TextStyle = IsOn ? TextStyles.On(Palette.Blue, 25) : TextStyles.Body with { Size = 25 };

    protected override Picture Look(int width, int height) => new Plate(width, height, IsOn ? Chosen : Other);
}
