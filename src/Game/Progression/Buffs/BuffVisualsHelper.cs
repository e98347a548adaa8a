/*
 * Finds a buff's icon, the text for its sign and its value. The display methods weigh shares
 * against amounts and can use the island's happiness. GetNumericValueForBuff and
 * GetBuffLocaParamsType instead read the order in Values, so the two describe the same field; they
 * return it raw, with a factor of 0.9 staying 0.9.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Buffs;

/// <summary>
/// Number has to stay 0: it is the default that GetBuffLocaParamsType falls back on when no value
/// is set.
/// </summary>
public enum BuffLocaParamsType { Number = 0, Percentage = 1 }

/// <summary>How a buff is shown: its icon, and what it does in a few characters, such as "+25" or "−10%".</summary>
public static class BuffVisualsHelper
{
    public const string PositiveBonusLocaKey = "bonus.more", NegativeBonusLocaKey = "bonus.less";

    /// <summary>The icon; null for an unknown buff.</summary>
    public static string? GetTemplateForBuff(DesignData design, Id<BuffType> id) => design.Buffs.Find(id)?.Icon;

    /// <summary>
    /// An unknown id gives an empty text and an error in the log, not an exception.
    /// </summary>
    public static LocalizerParams GetLocalizerParamsForBuff(DesignData design, Id<BuffType> id, long happiness = 0)
    {
        if (design.Buffs.TryGet(id, out var buff)) return GetLocalizerParamsForBuff(buff, happiness);
        Log.Error<BuffService>($"Did not find buff with id {id.Value} in balancing");
        return LocalizerParams.CreateUnlocalizedPlainText("");
    }

    /// <param name="happiness">That of the buff's island, for buffs that depend on it.</param>
    public static LocalizerParams GetLocalizerParamsForBuff(BuffType buff, long happiness = 0)
    {
        var (key, value) = GetLocalizerParamsAndPlaceholdersForBuff(buff, happiness);
        return LocalizerParams.CreateText(key, value);
    }

    /// <summary>The sign's text and the value apart. A factor shows by what it changes: 0.9 is "−10%".</summary>
    public static (string Key, LocalizerParams Value) GetLocalizerParamsAndPlaceholdersForBuff(
        BuffType buff, long happiness = 0)
    {
        // Stays null when the buff has no factor, because isShare below tells a missing factor
        // from one of exactly 1.
        var factor = buff.Dynamic ? Happiness.CostFactor(happiness) : buff.FactorMultiplication;
        // An added share goes before the factor. Without one, a factor of 1.25 gives .25, and no
        // factor gives 0.
        var share = buff.FactorAddition != 0 ? buff.FactorAddition : (factor ?? 1) - 1;
        var amount = buff.Addition != 0 ? buff.Addition : buff.OnTop;
        // The second half settles buffs whose share and amount are both 0: with a factor of 1 the
        // text is "+0%", with no factor at all a plain "+0".
        var isShare = share != 0 || (amount == 0 && (factor is not null || buff.FactorAdditionMultiplication != 0));
        // Of the amounts on a time target, only OnTop reads as a duration; Addition stays a plain
        // number.
        var value = isShare ? LocalizerParams.CreatePercentage(Math.Abs(share))
            : buff.Target == BuffTarget.Time && buff.Addition == 0
                ? LocalizerParams.CreateDurationFixed(Math.Abs(amount))
            : LocalizerParams.CreateNumber(Math.Abs(amount));
        // The sign follows the value that is shown, and 0 counts as positive.
        return ((isShare ? share : amount) < 0 ? NegativeBonusLocaKey : PositiveBonusLocaKey, value);
    }

    /// <summary>The first of its values that isn't 0.</summary>
    public static double GetNumericValueForBuff(BuffType buff) => Values(buff).FirstOrDefault(IsSet).Value;

    public static BuffLocaParamsType GetBuffLocaParamsType(BuffType buff)
    {
        if (!Values(buff).Any(IsSet))
            Log.Warning<BuffService>(
                $"Could not get numeric BuffLocaParamsType for buff {buff.Name} (id {buff.Id.Value})");
        return Values(buff).FirstOrDefault(IsSet).Type;
    }

    static bool IsSet((double Value, BuffLocaParamsType Type) entry) => entry.Value != 0;

    /// <summary>
    /// The order decides which value wins: OnTop 5 with FactorAddition .1 yields 5 as a Number. A
    /// missing factor enters as 0 so that it is skipped, whereas a factor of 1 counts as set.
    /// </summary>
    static (double Value, BuffLocaParamsType Type)[] Values(BuffType buff) =>
    [
        (buff.OnTop, BuffLocaParamsType.Number),
        (buff.FactorAddition, BuffLocaParamsType.Percentage),
        (buff.FactorMultiplication ?? 0, BuffLocaParamsType.Percentage),
        (buff.Addition, BuffLocaParamsType.Number),
        (buff.FactorAdditionMultiplication, BuffLocaParamsType.Percentage),
    ];
}
