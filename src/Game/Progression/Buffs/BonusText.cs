/*
 * Turns a buff into a short signed text from the first of its values that is set: added share,
 * factor, addition, on top. The sign lies in the text's key and the number goes in without one, so
 * a minus can't appear twice.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Buffs;

/// <summary>What a buff does, in a few characters: "+25", "−10%".</summary>
public static class BonusText
{
    /// <param name="happiness">That of the buff's island, for buffs that depend on it.</param>
    public static LocalizerParams Of(BuffType buff, long happiness = 0)
    {
        // The factor as its distance from 1: 0.9 gives −0.1, thus "−10%". A missing factor counts
        // as 1 and gives 0, which sends the switch on to the amounts.
        var factor = (buff.Dynamic ? Happiness.CostFactor(happiness) : buff.FactorMultiplication ?? 1) - 1;
        return buff switch
        {
            { FactorAddition: not 0 } => Signed(buff.FactorAddition, share => LocalizerParams.CreatePercentage(share)),
            _ when factor != 0 => Signed(factor, share => LocalizerParams.CreatePercentage(share)),
            { Addition: not 0 } => Signed(buff.Addition, Number),
            _ => Signed(buff.OnTop, Number),
        };

        LocalizerParams Number(double amount) => buff.Target == BuffTarget.Time
            ? LocalizerParams.CreateDurationFixed(amount)
            : LocalizerParams.CreateNumber(amount);
    }

    static LocalizerParams Signed(double value, Func<double, LocalizerParams> show) =>
        LocalizerParams.CreateText(value < 0 ? "bonus.less" : "bonus.more", show(Math.Abs(value)));
}
