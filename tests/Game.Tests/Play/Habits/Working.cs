/*
 * Starts production in idle buildings. Act builds a list of offers, each a building, a recipe and
 * a number of portions, ranks them by the player's Needs and by how full the storage is, and
 * starts the best. It tries the mouse for all buildings at once, then the mouse for one, then the
 * production service. Portions decides how much can be paid for and whether savings may be
 * touched.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Sows, grinds and bakes: first what somebody waits for, otherwise what the storage has least of.</summary>
sealed class Working : IHabit
{
    /// <summary>Seconds. What takes longer is fetched in the next visit.</summary>
    const int LongWork = 900;

    public bool Act(Islander player)
    {
        var needs = new Needs(player);
        // A recipe's place is the earliest position of its rewards among the missing goods, and
        // 1000 stands for not needed: with flour and bread missing, bread has place 1. Goods that
        // nobody needs are made only while the storage is less than half full of them. Equal
        // places are settled by the lower stock. The query runs again each time it is read.
        var offers =
            from building in player.Buildings
            where building.IsIn(BuildingState.Idle)
            from recipe in player.Design.Levels.Recipes(building.Get<Building>().Type.Id)
            where player.CanMake(recipe) && recipe.RecipeCategory == RecipeCategory.Regular
            let place = recipe.Reward.Min(reward =>
                needs.Missing.IndexOf(reward.Item) is >= 0 and var index ? index : 1000)
            let portions = Portions(player, building, recipe, mayUseSavings: place < needs.FirstOfOthers)
            where portions > 0
            let stock = recipe.Reward.Max(reward => Fill(player, reward.Item))
            where place < 1000 || stock < .5
            orderby place, stock
            select (building, recipe, portions);
        // With no offers the default tuple has a null recipe, so the pattern fails and the next
        // habit gets its turn.
        if (offers.FirstOrDefault() is not { recipe: { } chosen } offer) return false;
        var (idle, amount) = (offer.building, offer.portions);
        // Worth it only if at least two buildings could start the same recipe.
        if (player.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.ProduceAll)
            && offers.Count(each => each.recipe == chosen) > 1
            && player.TryByHand("work everywhere", () => TryStartByHand(player, idle, chosen, everywhere: true)))
            return true;
        if (player.TryByHand("work", () => TryStartByHand(player, idle, chosen))) return true;
        // The number of portions matters only here; by hand the panel decides how much is started.
        return player.Do(() => player.Get<IProductionService>().StartProductionAsync(idle, chosen, amount));
    }

    /// <summary>
    /// The share of the limit in use, 30 of 60 being .5. The cast keeps the fraction, and goods
    /// without a limit are measured against 1000.
    /// </summary>
    static double Fill(Islander player, InventoryItemData item) =>
        player.Has(item) / (double)(player.Get<IPlayerInventoryService>().Limit(item.Group).Current ?? 1000);

    /// <summary>As many as can be paid, but only so many that they end soon, or until the next visit.</summary>
    static int Portions(Islander player, Entity building, RecipeType recipe, bool mayUseSavings)
    {
        // Ten hours when leaving or for long work, otherwise 100 seconds.
        var seconds = player.IsLeaving || recipe.ProductionTime > LongWork ? 10 * 3600 : 100;
        // Work of 30 seconds gives 100 / 30 = 3 portions; work of 600 gives 0, raised to 1. The
        // loop below then lowers the number until it can be paid, and 0 means not even one can.
        // With savings allowed, only gifts for quests are held back; without, everything must be
        // in store and all but coins must lie beyond the savings.
        var most = Math.Clamp(seconds / Math.Max(1, recipe.ProductionTime), 1, recipe.MaxStackSize);
        var production = player.Get<IProductionService>();
        while (most > 0 && !CanPay(production.GetRecipeCosts(building, recipe, most))) most--;
        return most;

        // Coins come back with what is made.
        bool CanPay(IReadOnlyList<ItemTransaction> costs) => mayUseSavings ? player.CanSpare(costs)
            : player.CanPayAtOnce(costs)
                && player.CanPay(costs.Where(cost => cost.Item != player.Design.Constants.SoftCurrency));
    }

    static bool TryStartByHand(Islander player, Entity building, RecipeType recipe, bool everywhere = false)
    {
        // For all buildings one is merely selected, without the flight and tap.
        if (everywhere) player.Get<IBuildingSelection>().Select(building);
        else player.Island.FlyToAndTap(building);
        if (player.See<ProductionItemScrollerController>() is { } panel
            && player.Press(panel.All<ProductionItemView>().FirstOrDefault(card => card.Data.Recipe.Id == recipe.Id)))
        {
            // The switch to all buildings comes before the button that starts them, and both after
            // the card of the recipe.
            if (everywhere) player.Press(panel.FindControl("production.all"));
            player.Press(everywhere
                ? panel.FindControl("production.produceAll")
                : panel.Find<ProductionItemContextMenuLayout>()?.Start);
        }
        player.LookUp();
        // Only the given building is checked, also when all were meant to start.
        return building.Has<ProductionData>();
    }
}
