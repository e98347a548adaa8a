/*
 * Completes the upgrade that is the player's current goal by paying gems for the missing goods.
 * TryAct checks that the upgrade could start, that something is missing and that the price is
 * modest, then goes through the dialog for missing goods.
 */
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Pays in gems for the last goods of an upgrade that it saves for.</summary>
sealed class BuyingTheRest() : Occasional(first: 12, visitsBetween: 2)
{
    /// <summary>The most that it gives, of all its gems.</summary>
    const double Share = .1;

    /// <summary>
    /// With 200 gems, goods for up to 20 are bought.
    /// </summary>
    protected override bool TryAct(Islander player)
    {
        // Without a match the tuple is empty and next is null, which the following line catches.
        var (building, next) = Upgrading.Candidates(player).FirstOrDefault(each => each.Next == player.Goal);
        if (next is null || !Upgrading.CanStart(player, building, next)) return false;
        var missing = next.ConstructionStates.Costs.MissingFrom(player.Get<IPlayerInventoryService>());
        if (missing.Count == 0 || !(Prices.Shortfall(player.Design, missing)
            <= player.Has(player.Design.Constants.HardCurrency) * Share)) return false;
        player.TryByHand("goods for gems", () =>
        {
            Upgrading.PressUpgrade(player, building);
            player.Press(player.See<MissingResourcesViewController>()?.Find<CostButton>());
            player.Hand.RunFor(1);
            player.LookUp();
            // Paying alone isn't enough: the building must be under construction.
            return building.IsBuildingUnderConstruction;
        });
        return true;
    }
}
