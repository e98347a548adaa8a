/*
 * Buys the next expansion of a ground that the player owns. ForSale decides which grounds come
 * into question, and both Act and Wants build on it, so what is saved for and what is bought stay
 * in step. Act tries the sign on the island first and falls back on the service.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Ui.Land;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Buys the recommended piece of land as soon as it can be paid.</summary>
sealed class BuyingLand : IHabit
{
    public bool Act(Islander player)
    {
        var grounds = player.Get<IBuildingGroundService>();
        foreach (var ground in ForSale(player))
        {
            // ForSale lets through only grounds with a next expansion, which is what the
            // exclamation mark relies on.
            if (!player.CanPay(ground.NextExpansion!.Cost)) continue;
            if (!grounds.TryGetNextExpansionRecommendation(ground.Type.Id, out var expansion, out _)) continue;
            if (player.TryByHand("land", () => TryBuyByHand(player, new(ground.Type.Id, expansion)))) return true;
            // An empty text means success here. Either way the loop ends with this ground; later
            // ones wait for another call.
            return player.Do(() => grounds.UnlockExpansionAsync(expansion, ground.Type.Id, [])) == "";
        }
        return false;
    }

    /// <summary>
    /// Not limited to what can be paid now, so costs still to be saved for are included.
    /// </summary>
    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        ForSale(player).SelectMany(ground => ground.NextExpansion!.Cost);

    /// <summary>
    /// Expansions with any cost in hard currency are left out, as are those whose requirements
    /// aren't met.
    /// </summary>
    static List<BuildingGround> ForSale(Islander player) =>
    [
        .. from ground in player.Get<IBuildingGroundService>().Owned
           where ground.NextExpansion is { } next
               && next.Requirements.All(wanted => wanted.AreMet(player.Get<IPlayerFacts>()))
               && next.Cost.All(cost => cost.Item != player.Design.Constants.HardCurrency)
           select ground,
    ];

    static bool TryBuyByHand(Islander player, BuyableExpansionSignTag place)
    {
        // Exactly one sign must carry this ground and expansion; Single throws if there is none or
        // more than one.
        var sign = player.Get<Engine.Entities.World>().With<BuyableExpansionSignTag>()
            .Single(sign => sign.Get<BuyableExpansionSignTag>() == place);
        player.Island.LookAndTap(sign);
        player.Press(player.See<ExpansionLayout>()?.FindControl("land.buy"));
        player.Press(player.See<ConfirmDialog>()?.All<Button>().LastOrDefault());
        player.Hand.RunFor(1);
        player.LookUp();
        // Judged by the ground's unlocked expansions, not by what the dialogs showed.
        return player.Get<IBuildingGroundService>()[place.Ground].Current.Unlocked.Contains(place.ClientExpansionId);
    }
}
