/*
 * Fills a GenericConfirmationDialog with fixed texts and an OK label, all in the constructor.
 */
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Payments;

/// <summary>Says why a second purchase has to wait.</summary>
sealed class PaymentInProgressDialog : GenericConfirmationDialog
{
    public PaymentInProgressDialog() : base(new(Text("store.inProgress.title"), Text("store.inProgress.text"))
    {
        ConfirmButtonParams = Text("dialogs.ok"),
    })
    {
        Picture = "hourglass";
        IsHarmless = true;
    }

    /// <summary>
    /// Static, since the base call's arguments are worked out before the instance may be used.
    /// </summary>
    static LocalizerParams Text(string key) => LocalizerParams.CreateText(key);
}
