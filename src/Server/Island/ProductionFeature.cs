/*
 * Runs the work of buildings from start to collection. The whole state is the building's
 * Production: null means idle, otherwise it holds the recipe, portions, duration and end time. No
 * timer fires at the end; Finished compares the end time with the clock whenever someone asks.
 * Commands started by the player go through the private Start, which checks, takes payment and
 * sets the run, while StartConstant begins work that needs no payment. Collect and Release both
 * pay out through CollectFinished, which leaves the building idle.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>Buildings at work: fields grow, bakeries bake, houses bring rent by themselves.</summary>
sealed class ProductionFeature(
    DesignData design, Clock clock, EventFeature events, BuffFeature buffs, Cashier cashier, StorageLimits storage,
    RequirementChecker requirements) : Feature
{
    [Command(CommandCode.StartProduction)]
    StartProductionResponse Start(Player player, StartProductionRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        Start(player, building, request.RecipeId, request.StackSize, request.MissingItem);
        return new() { Building = building.ToParam(clock.Now) };
    }

    /// <summary>Starts as many as the player can pay, beginning with the one that was tapped.</summary>
    [Command(CommandCode.StartMultiProduction)]
    StartMultiProductionResponse StartAll(Player player, StartMultiProductionRequest request)
    {
        var tapped = player.Island.Building(request.BuildingId);
        var group = design.Buildings[tapped.Type].BuildingGroupId;
        // Buildings of the same group that are idle and know the recipe. The types may differ, as
        // each looks up the recipe for itself.
        var idle = player.Island.Buildings.Where(building => building is { Construction: null, Production: null }
            && design.Buildings[building.Type].BuildingGroupId == group
            && design.Levels.Recipe(building.Type, new(request.RecipeId)) != null);

        var response = new StartMultiProductionResponse();
        // False sorts before true, so the tapped building comes first and the rest follow by id.
        // Sorting reads the whole query before the first start, so setting Production in the loop
        // doesn't disturb it.
        foreach (var building in idle.OrderBy(building => building != tapped).ThenBy(building => building.Id))
            try
            {
                // No agreed items are passed here, unlike in the single command.
                Start(player, building, request.RecipeId, request.StackSize);
                response.Building.Add(building.ToParam(clock.Now));
            }
            catch (Refused) when (response.Building.Count > 0)
            {
                // The first refusal ends the round; what has started stays, and the answer names
                // the building that failed. If the very first is refused, the filter doesn't match
                // and the player gets that reason as the error.
                response.FailedBuilding = building.ToParam(clock.Now);
                break;
            }
        // Reached with an empty answer only if no building was idle and suitable.
        return response.Building.Count > 0 ? response : throw new Refused(StatusCode.BuildingNotIdle);
    }

    [Command(CommandCode.CollectProducts)]
    CollectProductsResponse Collect(Player player, CollectProductsRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        if (Finished(building) == 0)
            throw new Refused(StatusCode.ProductionNotFinished);
        // Measured before the products are added, while the inventory still shows the room left.
        var excess = storage.Excess(player, Products(player, building));
        if (excess.Count > 0 && !request.DiscardExcess)
            throw new Refused(StatusCode.NotEnoughStorageSpace);

        CollectFinished(player, building);
        // The full amount was earned and reported, and what doesn't fit is taken off again: with
        // 10 products and room for 7, 10 are added and 3 removed.
        player.Inventory.Adjust(excess.Select(lost => -lost));
        // Must follow the collection, which sets Production to null and would wipe out a new run.
        StartConstant(player, building);
        return new() { Building = building.ToParam(clock.Now) };
    }

    /// <summary>A constant production rests after this, until the client starts it again.</summary>
    [Command(CommandCode.CancelProduction)]
    CancelProductionResponse Cancel(Player player, CancelProductionRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        // Finished work can't be called off for a refund; it has to be collected.
        if (building.Production is not { } run || Finished(building) > 0)
            throw new Refused(StatusCode.ProductionNotRunning);
        // Gives back what this run cost when it started, even if buffs have changed the price
        // since.
        player.Inventory.Adjust(run.Paid);
        player.Report(new ProductionCancelled(design.Buildings[building.Type], run.Recipe, run.Paid));
        building.Production = null;
        return new() { Building = building.ToParam(clock.Now) };
    }

    /// <summary>Begins what a building makes by itself, if it does and the player may have it.</summary>
    public void StartConstant(Player player, Building building)
    {
        // Null if the building makes nothing by itself; it then stays as it is.
        var recipe = design.Levels.ConstantRecipe(building.Type);
        if (recipe != null && requirements.Meets(player, recipe.Requirements))
            building.Production = new(recipe.Id, 1, recipe.ProductionTime, clock.Now + recipe.ProductionTime);
    }

    /// <summary>Gives the building a full stack that is ready to collect.</summary>
    public void Finish(Building building, Id<RecipeType> id)
    {
        var recipe = design.Recipes[id];
        // A constant recipe always runs as a single portion; its further products come from the
        // time that passes, not from a stack.
        var portions = recipe.HasConstantProduction ? 1 : recipe.MaxStackSize;
        building.Production = new(id, portions, recipe.ProductionTime * portions, clock.Now);
    }

    /// <summary>Frees a building for something else. What it made by itself is paid; other work must be over.</summary>
    public void Release(Player player, Building building)
    {
        // A constant production may be cut short: finished portions are paid below, and one still
        // under way is dropped.
        if (building.Construction != null || (building.Production != null && !RecipeOf(building).HasConstantProduction))
            throw new Refused(StatusCode.BuildingNotIdle);
        CollectFinished(player, building);
    }

    /// <summary>Pays what is finished, if anything, and leaves the building idle.</summary>
    void CollectFinished(Player player, Building building)
    {
        // Nothing is earned or reported if no portion is finished, but the run is ended all the
        // same.
        if (Products(player, building) is { Count: > 0 } products)
        {
            player.Inventory.Earn(products);
            player.Report(new ProductsCollected(design.Buildings[building.Type], RecipeOf(building), products));
        }
        building.Production = null;
    }

    void Start(Player player, Building building, int recipeId, int portions, IEnumerable<ItemParam>? agreed = null)
    {
        // The checks come before the payment, so a refused start costs nothing.
        if (building is not { Construction: null, Production: null })
            throw new Refused(StatusCode.BuildingNotIdle);
        var recipe = design.Levels.Recipe(building.Type, new(recipeId))
            ?? throw new Refused(StatusCode.RecipeNotUsable);
        if (!events.IsRunning(recipe.RelatedEvent))
            throw new Refused(StatusCode.EventIsNotRunning);
        requirements.Require(player, recipe.Requirements);
        if (requirements.IsBlockedByQuest(player, recipe.QuestStatus))
            throw new Refused(StatusCode.RecipeNotUsable);
        // A constant recipe takes exactly 1 portion; others take 1 up to their stack size.
        if (portions < 1 || portions > (recipe.HasConstantProduction ? 1 : recipe.MaxStackSize))
            throw new Refused(StatusCode.InvalidRecipeStackSize);

        // Cost and time are worked out from one reading of the site and buffs, taken before the
        // payment changes the inventory that happiness is read from.
        var (site, active) = (SiteOf(player, building), buffs.Active(player));
        var cost = Production.Cost(site, recipe, active, portions);
        cashier.Pay(player, cost, agreed);
        // The stack is done as a whole: 3 portions of 60 each end at now + 180, and none can be
        // collected earlier.
        var duration = Production.Time(site, recipe, active) * portions;
        building.Production = new(recipe.Id, portions, duration, clock.Now + duration) { Paid = cost };
        player.Report(new ProductionStarted(design.Buildings[building.Type], recipe, portions));
    }

    /// <summary>Portions that wait to be collected.</summary>
    long Finished(Building building) => building.Production switch
    {
        null => 0,
        var run when !clock.IsOver(run.EndTime) => 0,
        var run when RecipeOf(building) is { HasConstantProduction: true } recipe =>
            Math.Max(1, Production.ConstantProducts(clock.Now, run.EndTime, run.Duration, recipe.MaxStackSize)),
        var run => run.Portions,
    };

    /// <summary>
    /// Worked out anew at each call with the buffs active now, so a buff gained after the start can
    /// still affect the reward.
    /// </summary>
    IReadOnlyList<ItemTransaction> Products(Player player, Building building) =>
        Finished(building) is > 0 and var portions
            ? Production.Reward(SiteOf(player, building), RecipeOf(building), buffs.Active(player), portions)
            : [];

    /// <summary>
    /// Call only while Production is set. The recipe is looked up for the building's type, and
    /// refused if that no longer offers it.
    /// </summary>
    RecipeType RecipeOf(Building building) =>
        design.Levels.Recipe(building.Type, building.Production!.Recipe)
        ?? throw new Refused(StatusCode.InvalidRecipeId);

    /// <summary>
    /// Happiness is an item of the ground, so its amount is read from the inventory for the ground
    /// the building stands on.
    /// </summary>
    BuildingSite SiteOf(Player player, Building building) => new(
        design.Buildings[building.Type], building.Ground,
        player.Inventory.GetAmount(design.BuildingGrounds[building.Ground].Happiness)) { BuildingId = building.Id };
}
