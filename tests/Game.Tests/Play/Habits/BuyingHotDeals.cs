/*
 * Finds a hot deal for coins that hasn't been bought yet and buys it through the shop's dialogs.
 * TryAct chooses the offer and judges the outcome, while TryBuy only does the pressing.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Goes to the stall, and buys one of the hot deals that cost coins.</summary>
sealed class BuyingHotDeals() : Occasional(first: 9, visitsBetween: 5)
{
    /// <summary>
    /// How many times the price the player must own: a deal for 100 coins waits until there are
    /// 300.
    /// </summary>
    const int Plenty = 3;

    protected override bool TryAct(Islander player)
    {
        var deals = player.Get<IHotDealService>();
        var coins = player.Design.Constants.SoftCurrency;
        var wanted = deals.GetActiveHotDeals()?.FirstOrDefault(offer => offer.TempPurchaseAmount == 0
            && player.Design.HotDeals[new Id<HotDealType>(offer.HotDealContainerId)] is { Cost: { } cost }
            && cost.Item == coins && player.Has(coins) >= cost.Amount * Plenty);
        if (wanted is null) return false;
        // TryBuy returns true whatever happened, so the verdict lies in the offer: it must still
        // be listed, and the amount bought, zero when it was chosen, must have risen.
        player.TryByHand("hot deal", () =>
            TryBuy(player, player.Design.HotDeals[new Id<HotDealType>(wanted.HotDealContainerId)])
            && deals.GetActiveHotDeals()!.Contains(wanted) && wanted.TempPurchaseAmount > 0);
        return true;
    }

    static bool TryBuy(Islander player, HotDealType deal)
    {
        // Started without waiting for its end, so that the lines below can use the shop while it
        // is open.
        _ = player.Island.Start(async () =>
        {
            await player.Get<IPaymentDialogService>().ShowShopDialogAsync(ShopTabIdentifier.HotDeals);
            return true;
        });
        // Cards are told apart by their reward, the part of the deal that is compared with the
        // view data.
        var card = player.SeeRow<SingleRewardOfferView>(card =>
            card.Item is SingleRewardOfferViewData shown && shown.Reward == deal.Reward);
        player.Press(card?.All<Button>().LastOrDefault());
        player.Press(player.See<SingleCostRewardConfirmationDialog>()?.Find<CostButton>());
        player.Hand.RunFor(1);
        player.LookUp();
        return true;
    }
}
