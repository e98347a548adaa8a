/*
 * Describes what a building gives as lines with a value now and a value at the next level, where a
 * missing next value means that nothing changes. Between collects the lines for items, buffs,
 * recipes and rewards, and the smaller methods turn each pair of values into texts. Without a next
 * level the building is compared with itself, recipes show just their time, and there are no
 * rewards. UpgradeLayout relies on the null values to choose which lines to show.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>One thing that a building gives, at its level and at the next one.</summary>
/// <param name="Now">Null for what it doesn't give yet.</param>
/// <param name="Next">Null if nothing changes.</param>
sealed record LevelChange(string Icon, LocalizerParams Name, LocalizerParams? Now, LocalizerParams? Next)
{
    /// <summary>The building takes more from the island.</summary>
    public bool IsBurden { get; init; }

    /// <param name="next">Null if there is none: then everything stays.</param>
    public static IReadOnlyList<LevelChange> Between(DesignData design, BuildingType now, BuildingType? next)
    {
        // Lines are made from the later state, so an effect that only the current level has gets
        // none.
        var (before, after) = (now.FinishStates.Effects, (next ?? now).FinishStates.Effects);
        // The cast to a nullable amount makes an item that is new at the next level come out as
        // null instead of 0. Rewards pass null too, so they have no value for now.
        return
        [
            .. from effect in after.EffectResources
               let known = before.EffectResources.Where(other => other.Item == effect.Item)
               select OfItem(design, effect, known.Select(other => (long?)other.Amount).FirstOrDefault()),
            .. from buff in after.EffectBuffs.Select(id => design.Buffs[id])
               where !buff.HideFromPlayer
               select OfBuff(buff, before.EffectBuffs.Select(id => design.Buffs[id])),
            .. next is null
                ? RegularRecipes(design, now).Select(OfRecipe)
                : OfRecipes(design, RegularRecipes(design, now), RegularRecipes(design, next)),
            .. (next?.FinishStates.Rewards ?? []).Select(reward => OfItem(design, reward, before: null)),
        ];
    }

    static IReadOnlyList<RecipeType> RegularRecipes(DesignData design, BuildingType building) =>
        [.. design.Levels.Recipes(building.Id).Where(recipe => recipe.RecipeCategory == RecipeCategory.Regular)];

    static LevelChange OfItem(DesignData design, ItemAmount after, long? before)
    {
        var item = design.Items[after.Item];
        // Going from -5 to -8 is a burden, and so is a new effect of -3, which is measured against
        // 0. Going from 5 to 8 is not.
        return Of(design.IconOf(item), design.NameKey(item), before, after.Amount, Signed) with
        {
            IsBurden = after.Amount < (before ?? 0),
        };
    }

    static LevelChange OfBuff(BuffType after, IEnumerable<BuffType> known)
    {
        // AimOf returns its tuple as an object, so this has to be Equals, which compares the
        // values inside. The == operator would compare two separate boxes and never match.
        var before = known.FirstOrDefault(other => AimOf(other).Equals(AimOf(after)));
        // A buff with no counterpart has no value for now. If both levels carry the same buff, the
        // next value is null, which marks it as unchanged.
        return new(after.Icon, LocalizerParams.CreateText(after.NameKey()),
            before is null ? null : BuffVisualsHelper.GetLocalizerParamsForBuff(before),
            before == after ? null : BuffVisualsHelper.GetLocalizerParamsForBuff(after));
    }

    /// <summary>
    /// Used only without a next level, hence the null at the end.
    /// </summary>
    static LevelChange OfRecipe(RecipeType recipe) =>
        new(recipe.Icon, LocalizerParams.CreateText(recipe.NameKey()), Time(recipe.ProductionTime), null);

    /// <summary>All recipes get better alike, so the first one stands for them. New ones get a line each.</summary>
    static IEnumerable<LevelChange> OfRecipes(
        DesignData design, IReadOnlyList<RecipeType> before, IReadOnlyList<RecipeType> after)
    {
        // The first current recipe is matched by id. If either level lacks it, only new recipes
        // get lines.
        if (before is [var known, ..] && after.FirstOrDefault(recipe => recipe.Id == known.Id) is { } better)
        {
            // This line is made even if the time stays the same: 60 and 60 seconds give a null
            // next value, 60 and 45 give both texts.
            yield return Of("time", better.NameKey(), known.ProductionTime, better.ProductionTime, Time);
            // Pairs rewards by position up to the end of the shorter list, and passes over equal
            // pairs.
            foreach (var (less, more) in known.Reward.Zip(better.Reward).Where(pair => pair.First != pair.Second))
                yield return Of(
                    design.IconOf(design.Items[more.Item]), better.NameKey(), less.Amount, more.Amount, Signed);
        }
        // If there were no recipes before, All holds for each one here and they all count as new.
        foreach (var learned in after.Where(recipe => before.All(other => other.Id != recipe.Id)))
            yield return new(
                learned.Icon, LocalizerParams.CreateText(learned.NameKey()), null,
                LocalizerParams.CreateText("build.new"));
    }

    /// <summary>
    /// A null before never equals a number, so something new always gets a next value, even when
    /// its amount is 0.
    /// </summary>
    static LevelChange Of(string icon, string name, long? before, long after, Func<long, LocalizerParams> write) => new(
        icon, LocalizerParams.CreateText(name),
        before is { } known ? write(known) : null, before == after ? null : write(after));

    /// <summary>Buffs with the same aim take each other's place.</summary>
    static object AimOf(BuffType buff) =>
        (buff.Hierarchy, buff.HierarchyId, buff.Context, buff.Target, buff.TargetGroupId, buff.TargetId);

    static LocalizerParams Time(long seconds) => LocalizerParams.CreateDurationFixed(seconds);

    /// <summary>
    /// The sign goes into the choice of text and the number is written without it: -8 becomes
    /// "bonus.less" with 8. Zero counts as more.
    /// </summary>
    static LocalizerParams Signed(long amount) =>
        LocalizerParams.CreateText(amount < 0 ? "bonus.less" : "bonus.more", Math.Abs(amount));
}
