/*
 * Gives an offer the custom payout dialog that bears its CustomPayoutDialog name, or a
 * ShopPayoutDialog where none matches.
 */
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Game.Shop.Payments;

sealed class PayoutDialogs(IEnumerable<CustomPayoutDialog> custom) : IPayoutDialogs
{
    public AShopPayoutDialog Create(OfferType offer) =>
        custom.FirstOrDefault(dialog => dialog.Name == offer.CustomPayoutDialog)?.Create() ?? new ShopPayoutDialog();
}
