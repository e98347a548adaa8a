/*
 * Registers scenes that show the shop's purchase and payout dialogs and its pictures with sample
 * data, without a real purchase. Each scene is a factory, so its dialog and the offer it reads
 * from the design data are made when the scene is built.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Shop.Billing.Testing;
using Kestrel.Tidewood.Game.Shop.Payments;
using Kestrel.Tidewood.Game.Shop.Pictures;

namespace Kestrel.Tidewood.Game.Shop;

static class StoreScenes
{
    public static void AddTo(GameSetup game)
    {
        game.Scene("store/test purchase", () => new TestPurchaseDialog(
            new("", Cents: 499, "$4.99"), game.Options.Design.Offers["captainsChest"].OfferNameKey(1)));
        game.Scene("store/in progress", () => new PaymentInProgressDialog());
        game.Scene("store/payout", () => Payout(new ShopPayoutDialog(), "captainsChest"));
        game.Scene("store/payout of a fund", () => Payout(new GrowthFundPayoutDialog(), "islandFund"));
        game.Scene("store/pictures", () => new Grid
        {
            Columns = 5, Spacing = new(12), Align = Align.Center,
            Children = [.. OfferPictures.Names.Select(name => new CardStage(new IconView(name, 210)) { Width = 270 })],
        });

        // Takes the shared base type, so that both payout dialogs are filled in the same way. The
        // named offer must exist in the design data and have at least one specification.
        AShopPayoutDialog Payout(AShopPayoutDialog dialog, string name)
        {
            var offer = game.Options.Design.Offers[name];
            dialog.ShowPayoutInfo(offer, 1, offer.Specifications[0].Rewards);
            return dialog;
        }
    }
}
