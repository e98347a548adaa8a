/*
 * Shows what a purchase has brought, in two forms built on PayoutFrame. Both constructors lay out
 * the frame with their own content and button text; ShowPayoutInfo then fills in the offer's name
 * and picture, which stay blank until it is called. PayoutDialogs falls back to the first form.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Payments;

sealed class ShopPayoutDialog : AShopPayoutDialog
{
    /// <summary>
    /// Kept as a field because the constructor places it in the tray and ShowPayoutInfo fills it
    /// later.
    /// </summary>
    readonly RewardViewScroller rewardList = new() { IsAlwaysInLine = true };
    readonly PayoutFrame frame;

    public ShopPayoutDialog() => frame = Add(new PayoutFrame(
        new Column
        {
            Spacing = 15,
            Children =
            [
                new Localizer("payout.thanks"),
                new Panel { Style = Plates.Tray, Padding = 12, Children = [rewardList] },
            ],
        },
        "payout.collect"));

    public override void ShowPayoutInfo(OfferType offer, int specificationId, IReadOnlyList<ItemTransaction> rewards)
    {
        rewardList.Items = rewards;
        // An empty icon makes Show hide the header.
        offer.TryGetAlternateOfferAssetReference(specificationId, out var icon);
        var offset = offer.GetOfferAssetPayoutOffset(specificationId);
        frame.Show(offer.OfferNameKey(specificationId), icon, new(offset.X, offset.Y));
    }
}

/// <summary>A fund pays out over time, so there are no goods to list.</summary>
sealed class GrowthFundPayoutDialog : AShopPayoutDialog
{
    readonly PayoutFrame frame;

    public GrowthFundPayoutDialog() =>
        frame = Add(new PayoutFrame(new Localizer("payout.growthFund") { Margin = new(45, 9) }, "dialogs.ok"));

    public override void ShowPayoutInfo(OfferType offer, int specificationId, IReadOnlyList<ItemTransaction> rewards)
    {
        // The rewards go unused, and without an offset Show leaves the picture's margins at zero.
        offer.TryGetOfferAssetReference(specificationId, out var icon);
        frame.Show(offer.OfferNameKey(specificationId), icon);
    }
}
