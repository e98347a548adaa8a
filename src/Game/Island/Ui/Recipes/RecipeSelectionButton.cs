/*
 * Shows one recipe variant as a button with its icon and either the stock of its main ingredient
 * or an infinity sign. OnCreated reads the variant and the inventory once, so a change of stock or
 * selection needs a new button; RecipeVariantContainer makes new ones in UpdateVariants. Look
 * draws the plate from the same IsSelected that sets the text colours.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>One variant of a recipe, with how much the player holds of what it mainly takes.</summary>
sealed class RecipeSelectionButton(ProductionItemViewData variant) : PressArea
{
    const int StoredAmountThreshold = 999;

    static readonly PlateStyle Chosen = Plates.Button(Palette.Green, 30), Other = Plates.Card with { Radius = 30 };

    public bool IsSelected { get; init; }

    public bool MayGlow { get; init; }

    protected override void OnCreated()
    {
        var recipe = variant.Recipe;
        var isUnlimited = !variant.IsPremiumVariant && DoesRecipeOnlyCostCoins();
        UiNode amount = isUnlimited ? CreateUnlimited() : new Localizer { Shows = GetAmountLocalizerParams() };
        Padding = new(6, 6, 6, 9);
        TextStyle = IsSelected ? TextStyles.On(Palette.Green, 25) : TextStyles.Body with { Size = 25 };
        // Added before the column so that it lies behind the icon and amount. It glows only while
        // some of the main ingredient is held, or if there is no main ingredient.
        if (MayGlow && variant.IsInstantVariant && GetMainCostAmount() > 0) Add(new InstantGlow());
        Add(new Column { Gather = Align.Center, Children = [CreateIcon(recipe), amount] });
        Add(new TooltipController(() => new RecipeTooltip(variant) { IsUnlimited = isUnlimited }));
    }

    protected override Picture Look(int width, int height) => new Plate(width, height, IsSelected ? Chosen : Other);

    /// <summary>On a light plate, since the blue sign is lost on the green of a chosen button.</summary>
    static Panel CreateUnlimited() => new()
    {
        Style = Plates.Pill with { Shadow = 0 }, Width = 54, Height = 30, AlignX = Align.Center, BlocksPointer = false,
        Children = [new IconView("infinity", 30) { Align = Align.Center }],
    };

    /// <summary>
    /// Also true for a recipe with no costs, as All holds for an empty list.
    /// </summary>
    bool DoesRecipeOnlyCostCoins() =>
        variant.Recipe.Cost.All(cost => cost.Item == Get<IBalancingDataService>().Current.Constants.SoftCurrency);

    /// <summary>
    /// A recipe without a main ingredient counts as having the largest amount, so it passes the
    /// glow test and reads as many.
    /// </summary>
    long GetMainCostAmount() =>
        variant.Recipe.MainCostItem is { } main ? Get<IPlayerInventoryService>().GetAmount(main) : long.MaxValue;

    /// <summary>
    /// With 998 held the number itself appears; from 999 on the text for many does, with the
    /// threshold as its number.
    /// </summary>
    LocalizerParams GetAmountLocalizerParams() => GetMainCostAmount() is var held and < StoredAmountThreshold
        ? LocalizerParams.CreateNumber(held)
        : LocalizerParams.CreateText("production.many", StoredAmountThreshold);

    /// <summary>Variants make the same product, so the finer ones also show what they are made with.</summary>
    IconView CreateIcon(RecipeType recipe)
    {
        var icon = new IconView(recipe.Icon, 54);
        var design = Get<IBalancingDataService>().Current;
        // Only premium variants with a main ingredient get the extra sign; its negative margin
        // lets it hang 18 over the icon's right edge.
        if (variant.IsPremiumVariant && recipe.MainCostItem is { } main)
            icon.Add(new IconView(design.IconOf(design.Items[main]), 39)
            {
                Align = Align.End, Margin = new(0, 0, -18, 0),
            });
        return icon;
    }

    /// <summary>A golden plate that pulses behind the button's content.</summary>
    internal sealed class InstantGlow : Panel
    {
        public InstantGlow()
        {
            Style = Plates.Button(Palette.Orange, 27);
            BlocksPointer = false;
            Add(new PlayTweenAnimationOnEnable(() =>
                Tween.Fade(this, .8f, .7f, Ease.InOutSine, from: .15f).Repeat(backAndForth: true)));
        }
    }
}
