/*
 * Turns research levels into the lines of the bonus overview. Lines walks the categories and puts
 * a title before the bonuses of each; Line adds up the buffs of one subject, with Change making
 * factors and plain amounts fit for a sum. Levels come in through a delegate, so real and made-up
 * ones work alike.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>Adds up the bonuses of each subject's volumes.</summary>
static class ResearchOverview
{
    /// <summary>A category without any bonus has no title either.</summary>
    public static IEnumerable<ResearchOverviewCellViewData> Lines(
        DesignData design, Func<Id<ResearchType>, int> levelOf) =>
        from category in design.ResearchCategories.ResearchCategories
        let bonuses = category.ResearchOverviewTypes.Select(subject => Line(design, subject, levelOf))
            .OfType<ResearchOverviewCellViewData>().ToList()
        where bonuses.Count > 0
        from line in bonuses.Prepend(new(CreateText(category.CategoryLocaKey)))
        select line;

    /// <summary>
    /// The sign goes into the choice of the text, and the number is shown without it: a percentage
    /// of -0.15 gives the negative text with 0.15. Times lose their fraction, so 90.7 becomes 90.
    /// </summary>
    public static LocalizerParams GetBuffAmountLocaParams(
        double buffAmount, BuffTarget buffTargetType, BuffLocaParamsType buffLocaParamsType) => CreateText(
        buffAmount > 0 ? BuffVisualsHelper.PositiveBonusLocaKey : BuffVisualsHelper.NegativeBonusLocaKey,
        buffLocaParamsType switch
        {
            BuffLocaParamsType.Percentage => CreatePercentage(Math.Abs(buffAmount)),
            BuffLocaParamsType.Number when buffTargetType == BuffTarget.Time =>
                CreateDurationFixed(Math.Abs(Math.Truncate(buffAmount))),
            BuffLocaParamsType.Number => CreateNumber(Math.Abs(buffAmount)),
            _ => throw new ArgumentOutOfRangeException(nameof(buffLocaParamsType)),
        });

    static ResearchOverviewCellViewData? Line(
        DesignData design, ResearchOverviewTypeAsset subject, Func<Id<ResearchType>, int> levelOf)
    {
        // A research without a level entry or a shown buff at its present level drops out of the
        // sum.
        var buffs = subject.Researches
            .Select(research => design.Buffs.Find(research.Level(levelOf(research.Id))?.ShownBuff))
            .OfType<BuffType>().ToList();
        var sum = buffs.Sum(Change);
        // An empty list sums to 0 and leaves here, so the last element below exists. Lines drops
        // the null.
        if (sum == 0) return null;
        // The last buff sets the format for the whole sum, so the buffs of one subject need the
        // same target and kind.
        var amount = GetBuffAmountLocaParams(sum, buffs[^1].Target, BuffVisualsHelper.GetBuffLocaParamsType(buffs[^1]));
        var description = CreateText($"research.bonus.{subject.Name}", CreateUnlocalizedPlainText(""));
        return new(description, amount, subject.BonusIconReference);
    }

    /// <summary>A factor counts by its difference from 1.</summary>
    static double Change(BuffType buff)
    {
        // A value equal to the buff's factor is taken as one: 1.15 counts as 0.15 and 0.9 as -0.1.
        // Factors of 1.1 and 1.05 therefore add up to 0.15 and aren't multiplied.
        var value = BuffVisualsHelper.GetNumericValueForBuff(buff);
        return value == buff.FactorMultiplication ? value - 1 : value;
    }
}
