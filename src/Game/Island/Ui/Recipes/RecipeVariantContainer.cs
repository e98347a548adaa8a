using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>Some things can be made in finer or faster ways: a button for each. Hidden without a choice.</summary>
sealed class RecipeVariantContainer : Column
{
    /// <summary>Instant recipes glow until the player has chosen one, and anew each time the row appears.</summary>
    bool showsInstantGlow = true;

    public RecipeVariantContainer()
    {
        Spacing = 9;
        Width = 102;
    }

    public Action<ProductionItemViewData> Selected { get; set; } = _ => { };

    public void UpdateVariants(IReadOnlyList<ProductionItemViewData> variants, Id<RecipeType> selected)
    {
        if (variants.Any(variant => variant.IsInstantVariant && variant.Recipe.Id == selected))
            showsInstantGlow = false;
        DestroyChildren();
        Active = variants.Count > 1;
        foreach (var variant in variants.Where(variant => variant.IsEnabled))
            Add(new RecipeSelectionButton(variant)
            {
                IsSelected = variant.Recipe.Id == selected, MayGlow = showsInstantGlow, Grow = 1,
                Action = () => Selected(variant),
            });
    }

    protected override void OnDisabled() => showsInstantGlow = true;
}
