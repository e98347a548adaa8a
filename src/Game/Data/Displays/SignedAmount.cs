/*
 * Picks the text key by the sign and passes the bare amount: −5 becomes displays.loss with 5.
 */
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

public static class SignedAmount
{
    /// <summary>"+5" or "−5"; 0 counts as a gain.</summary>
    public static LocalizerParams Of(long amount) =>
        LocalizerParams.CreateText(amount < 0 ? "displays.loss" : "displays.gain", Math.Abs(amount));
}
