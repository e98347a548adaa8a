/*
 * Offers one piece of land at the price of the ground's next expansion and sees the purchase
 * through. On creation it gives up if the piece is already unlocked or nothing is left to buy. A
 * press on the button then confirms, checks and looks at the ground again before it lets
 * ExpansionPurchase unlock the land.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Ui.Land;

/// <summary>
/// Sells a piece of land beside the player's own, for the price of the ground's next expansion. Answers whether the
/// player bought it.
/// </summary>
sealed class ExpansionContentViewController(Id<BuildingGroundType> groundId, int expansion) : View<bool>
{
    protected override void OnCreated()
    {
        var ground = Get<IBuildingGroundService>()[groundId].Current;
        var isUnlocked = ground.ServerExpansionIds.TryGetValue(expansion, out var serverId);
        if (isUnlocked)
            Log.Error<ExpansionContentViewController>(
                $"This expansion is already unlocked! Client: {expansion}, Server: {serverId}");
        if (isUnlocked || ground.NextExpansion is not { } next)
        {
            CompleteWithDefault();
            return;
        }

        var design = Get<IBalancingDataService>().Current;
        // The query is lazy, so checking stops at the first unmet requirement, and only that one
        // is shown.
        var obstacle = next.Requirements.Select(wanted => UnavailableReason.Of(design, wanted, Get<IPlayerFacts>()))
            .FirstOrDefault(found => found is not null);
        var costs = next.Cost.Where(cost => cost.Amount != 0);
        Add(new ExpansionLayout(ground, expansion, costs, obstacle, () => OnExpandButtonAsync(next)));
    }

    async Task OnExpandButtonAsync(Expansion next)
    {
        var purchase = Get<ExpansionPurchase>();
        // A declined question or a failed check returns without completing, so the dialog stays
        // open for another try.
        if (!await purchase.ConfirmAsync(next) || await purchase.CheckAsync(next) is not { } missing) return;
        var (ground, views) = (Get<IBuildingGroundService>()[groundId].Current, Get<IUiStackingService>());
        // The player agreed to the price of next. The awaits above leave time for the ground to
        // change, so it is read again and must still offer the same expansion.
        if (ground.NextExpansion == next)
        {
            // The dialog answers true before the unlocking has finished, so true means agreed, not
            // yet granted.
            Complete(true);
            Guard.InBackground(() => purchase.UnlockAsync(groundId, expansion, missing));
            return;
        }

        // Land whose purchase was still under way has raised the price.
        CompleteWithDefault();
        if (!ground.Unlocked.Contains(expansion))
            await views.AskAsync(new ExpansionContentViewController(groundId, expansion));
    }
}
