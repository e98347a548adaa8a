/*
 * Turns a building's offers into cards and starts production with the chosen recipe, variant and
 * portions. A card press goes through PressAsync to the first Choose, which marks the card and
 * fills the variant picker. The second Choose, which the picker also calls, stores the recipe and
 * sets the portions, and Show then redraws costs and rewards. The start methods read the recipe
 * and the stepper only when they run. OnCreated must build the layout and make a first choice
 * before the rest can work.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>Lets the player choose what an idle building makes, and how much of it.</summary>
/// <param name="offers">The first of them can be made.</param>
sealed class RecipeChooser(Entity building, IReadOnlyList<RecipeOffer> offers) : UiNode
{
    readonly RecipeCard[] cards = [.. offers.Select((offer, index) => new RecipeCard(offer, index + 1))];
    RecipeChooserLayout layout = null!;
    RecipeType recipe = null!;

    int Portions => (int)layout.Portions.Value;

    IProductionService Work => Get<IProductionService>();

    BuildingGroupType Kind =>
        Get<IBalancingDataService>().Current.BuildingGroups[building.Get<Building>().Type.BuildingGroupId];

    protected override void OnCreated()
    {
        var idle = CountIdle();
        layout = Add(new RecipeChooserLayout(cards));
        layout.Portions.Changed = _ => Show();
        (layout.Start.Label, layout.Start.ActionAsync) = (new Localizer($"start.{Kind.Name}"), StartAsync);
        (layout.StartAll.Label, layout.StartAll.ActionAsync) = (new Localizer("work.startAll", idle), StartAllAsync);
        layout.StartAll.Active = idle > 1;
        foreach (var card in cards) card.ActionAsync = () => PressAsync(card);
        var last = Work.LastSelectedRecipe(Kind.Id);
        // Without an earlier selection last is null, no variant matches and the first card wins.
        // cards[0] needs at least one offer; BuildingBar makes this node only for a list that
        // begins with a makeable one.
        Choose(cards.FirstOrDefault(card => card.Offer.Variants.Any(way => way.Id == last?.Id)) ?? cards[0], last?.Id);
    }

    /// <summary>A second tap on the building starts what is chosen.</summary>
    protected override void OnEnabled() => UntilOff(
        Get<IInputService>().InputPerformed.Add(IslandInput.SelectGridObject, tap =>
        {
            if (Get<IslandPicker>().At(tap.Value) == building) InBackground(StartAsync);
        }));

    /// <summary>The first press chooses, the next one starts.</summary>
    Task PressAsync(RecipeCard card)
    {
        if (card.IsChosen) return layout.Start.PressAsync();
        if (card.Offer.Obstacle is { } obstacle) obstacle.Tell(card);
        else Choose(card);
        return Task.CompletedTask;
    }

    /// <param name="variant">Chosen if the goods for it last.</param>
    void Choose(RecipeCard chosen, Id<RecipeType>? variant = null)
    {
        foreach (var card in cards) card.IsChosen = card == chosen;
        var variants = Work.CanShowFineAndInstantRecipes.Current ? chosen.Offer.Variants : [chosen.Offer.Recipe];
        var wanted = variants.FirstOrDefault(other => other.Id == variant && CountAffordable(other) > 0)
            ?? chosen.Offer.Recipe;
        // The picker gets the overload for a RecipeType, so switching variants doesn't rebuild the
        // toggles that are being pressed.
        layout.Variants.Show(variants, wanted, Choose);
        Choose(wanted);
    }

    void Choose(RecipeType wanted)
    {
        recipe = wanted;
        layout.Portions.Max = recipe.MaxStackSize;
        // Show is called right after, so the stepper need not report this change itself.
        layout.Portions.SetSilently(CountAffordable(recipe));
        Show();
    }

    void Show() =>
        layout.Show(recipe, Work.CostOf(building, recipe, Portions), Work.RewardOf(building, recipe, Portions));

    Task StartAsync()
    {
        Work.SelectRecipe(recipe);
        return Work.StartProductionAsync(building, recipe, Portions);
    }

    Task StartAllAsync()
    {
        Work.SelectRecipe(recipe);
        return Work.StartProduceAllAsync(building, recipe, Portions);
    }

    /// <summary>For how many portions the goods last.</summary>
    long CountAffordable(RecipeType wanted)
    {
        // Each cost caps the portions by whole division. Holding 17 and 5 of goods that cost 5 and
        // 2 gives 3 and 2; with a stack limit of 10 the result is 2. Costs of zero are left out to
        // avoid dividing by zero, and the appended limit keeps Min from failing on an empty list.
        var inventory = Get<IPlayerInventoryService>();
        return Work.CostOf(building, wanted).Where(cost => cost.Amount > 0)
            .Select(cost => inventory.Amount(cost.Item) / cost.Amount).Append(wanted.MaxStackSize).Min();
    }

    /// <summary>
    /// This building counts too if it is idle, hence the test for more than one in OnCreated.
    /// </summary>
    int CountIdle() => Get<Engine.Entities.World>().With<Building>().Without<OtherPlayerOwnedTag>()
        .Count(other => other.IsIn(BuildingState.Idle) && other.Get<Building>().Type.BuildingGroupId == Kind.Id);
}
