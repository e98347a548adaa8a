/*
 * Builds the rows that set a building's level beside the next one, in a fixed order: level, item
 * effects, buffs, recipes, rewards. Item and buff rows start from the next level's effects and
 * look up the counterpart at the current level. Each row carries texts to show and two numbers,
 * and only the numbers tell whether it counts as changed or improved. Without a next level the
 * current one stands on both sides, and recipes and rewards are left out. Items missing from the
 * design data lose their icon and name but keep their row, while unknown buffs are logged and
 * skipped.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Island.Ui.Upgrades.BuildingLevelEffectChangeType;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>Compares two levels of a building.</summary>
sealed class BuildingLevelEffectChangeHelper(DesignData design)
{
    /// <param name="next">Null at the highest level, which is compared with itself.</param>
    public IReadOnlyList<BuildingLevelEffectChange> GetBuildingLevelEffectChanges(
        BuildingType current, BuildingType? next)
    {
        var before = current.FinishStates.Effects;
        var after = (next ?? current).FinishStates.Effects;
        var level = current.BuildingLevel;
        // The next level is taken to be one higher. At the highest level both numbers are equal,
        // so the level row counts as unchanged.
        var nextLevel = next is null ? level : level + 1;
        // An item that only the current level lists gets no row. If the next level lists no buffs,
        // the current ones are compared with themselves and so appear unchanged.
        return
        [
            new(LevelChange, "", null, CreateText("building.level", level), nextLevel, level, nextLevel),
            .. after.EffectResources.Select(effect => InventoryEffectChange(effect, before.EffectResources)),
            .. BuffEffectChanges(before.EffectBuffs, after.EffectBuffs is [] ? before.EffectBuffs : after.EffectBuffs),
            .. next is null ? [] : RecipeChanges(RegularRecipes(current), RegularRecipes(next)),
            .. (next?.FinishStates.Rewards ?? []).Select(Reward),
        ];
    }

    /// <summary>
    /// The sign of the next amount picks the wording for both texts, which then show sizes only.
    /// Workers going from -5 to -8 read as 5 and 8, but the row keeps -5 and -8, so it is changed
    /// and not improved.
    /// </summary>
    BuildingLevelEffectChange InventoryEffectChange(ItemTransaction effect, IEnumerable<ItemTransaction> currentEffects)
    {
        var key = BonusKey(effect.Amount);
        // The cast to a nullable number keeps "not there yet" apart from an amount of 0: without
        // it, FirstOrDefault would answer 0 for both.
        var match = currentEffects.Where(other => other.Item == effect.Item).Select(other => (long?)other.Amount)
            .FirstOrDefault();
        // An item that the current level doesn't give is shown as a plain 0 and also compared as
        // 0.
        var currentText = match is { } amount ? CreateText(key, Math.Abs(amount)) : CreateNumber(0);
        return new(EffectInventoryChange, IconOf(effect.Item), NameOf(effect.Item),
            currentText, CreateText(key, Math.Abs(effect.Amount)), match ?? 0, effect.Amount);
    }

    /// <summary>A buff without a counterpart at the current level isn't listed.</summary>
    IEnumerable<BuildingLevelEffectChange> BuffEffectChanges(
        IEnumerable<Id<BuffType>> current, IEnumerable<Id<BuffType>> next) =>
        from buff in Buffs(next)
        let match = Buffs(current).FirstOrDefault(other => HaveSameTarget(buff, other))
        where match is not null && !buff.HideFromPlayer
        select new BuildingLevelEffectChange(
            EffectBuffChange, buff.Icon, CreateText(buff.LocalizationKey),
            BuffVisualsHelper.GetLocalizerParamsForBuff(match), BuffVisualsHelper.GetLocalizerParamsForBuff(buff),
            BuffVisualsHelper.GetNumericValueForBuff(match), BuffVisualsHelper.GetNumericValueForBuff(buff));

    /// <summary>All recipes improve alike, so the first stands for them. New ones get a row each.</summary>
    IEnumerable<BuildingLevelEffectChange> RecipeChanges(List<RecipeType> current, List<RecipeType> next)
    {
        // The first current recipe is looked up by id, not by position. If there is none, or the
        // next level dropped it, only the rows for new recipes follow.
        if (current is [var known, ..] && next.Find(recipe => recipe.Id == known.Id) is { } better)
        {
            // Going from 60 to 45 seconds, the texts stay in order, but the row's numbers are 45
            // and 60, which makes it an improvement.
            var name = CreateText(better.NameKey());
            // The values are crossed, because the shorter time is the better one.
            if (better.ProductionTime != known.ProductionTime)
                yield return new(RecipeChange, "time", name,
                    CreateDurationFixed(known.ProductionTime), CreateDurationFixed(better.ProductionTime),
                    better.ProductionTime, known.ProductionTime);
            // Names the new production time, so that a yield is read against the time it will take
            // at the next level. Only recipes with constant production use it.
            var every = CreateText("upgrade.every", name, CreateDurationFixed(better.ProductionTime));
            // Rewards are paired by position, and Zip drops whatever one list has beyond the
            // other's end. Equal pairs give no row.
            foreach (var (less, more) in known.Reward.Zip(better.Reward).Where(pair => pair.First != pair.Second))
                yield return new(RecipeChange, IconOf(more.Item), better.HasConstantProduction ? every : name,
                    SignedAmount.Of(less.Amount), SignedAmount.Of(more.Amount), less.Amount, more.Amount);
        }
        // With no current recipes TrueForAll holds for each next one, so they are all listed as
        // new. The numbers 0 and 1 only serve to make the row an improvement.
        foreach (var learned in next.Where(recipe => current.TrueForAll(other => other.Id != recipe.Id)))
            yield return new(
                RecipeChange, learned.Icon, CreateText(learned.NameKey()), null, CreateText("build.new"), 0, 1);
    }

    /// <summary>
    /// A reward has no earlier value to compare with, so the same amount stands on both sides and
    /// the row counts as unchanged.
    /// </summary>
    BuildingLevelEffectChange Reward(ItemTransaction reward)
    {
        var text = SignedAmount.Of(reward.Amount);
        return new(UpgradeReward, IconOf(reward.Item), NameOf(reward.Item), text, text, reward.Amount, reward.Amount);
    }

    IEnumerable<BuffType> Buffs(IEnumerable<Id<BuffType>> ids)
    {
        // An id without a buff costs only its own row: the error is logged and the loop goes on
        // with the next id.
        foreach (var id in ids)
            if (design.Buffs.TryGet(id, out var buff)) yield return buff;
            else Log.Error<BuildingLevelEffectChangeHelper>($"Did not find buff with id {id.Value} in balancing");
    }

    List<RecipeType> RegularRecipes(BuildingType level) =>
        [.. design.Levels.Recipes(level.Id).Where(recipe => recipe.RecipeCategory == RecipeCategory.Regular)];

    string IconOf(InventoryItemData item) => design.Items.Find(item) is { } known ? design.IconOf(known) : "";

    LocalizerParams? NameOf(InventoryItemData item) =>
        design.Items.Find(item) is { } known ? CreateText(design.NameKey(known)) : null;

    static string BonusKey(long amount) =>
        amount < 0 ? BuffVisualsHelper.NegativeBonusLocaKey : BuffVisualsHelper.PositiveBonusLocaKey;

    /// <summary>
    /// The strength of a buff isn't compared, so a stronger buff finds the weaker one it replaces.
    /// All six parts must be equal.
    /// </summary>
    static bool HaveSameTarget(BuffType one, BuffType other) =>
        (one.Hierarchy, one.HierarchyId, one.Context, one.Target, one.TargetGroupId, one.TargetId)
        == (other.Hierarchy, other.HierarchyId, other.Context, other.Target, other.TargetGroupId, other.TargetId);
}
