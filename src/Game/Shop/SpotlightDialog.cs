using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>No offer has a dialog of its own yet.</summary>
static class SpotlightDialog
{
    public static View<bool> Single(PaymentOfferPackage offer) => PaymentDialogService.CreatePaymentCanceledDialog();

    public static View<bool> Multi(PaymentOfferPackage first, PaymentOfferPackage second) => Single(first);
}
