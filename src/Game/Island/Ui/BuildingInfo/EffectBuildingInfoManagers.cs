/*
 * Builds two tables, one of buffs and one of resources, each from a row of icons for the selected
 * level and a row of texts for each level. In both, one helper picks the entries for icons and
 * texts alike, so a change to its filter or order reaches both and keeps the columns in step.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>The buffs that each level grants.</summary>
sealed class EffectBuffsBuildingInfoManager(BuildingInfoData data) : ABuildingInfoManager(data)
{
    protected override void SetContent() => SetScroller(
        BuffsOf(SelectedLevel).Select(DynamicResourceView.Of),
        LevelRows(level => BuffsOf(level).Select(buff => BuffVisualsHelper.GetLocalizerParamsForBuff(buff))));

    IEnumerable<BuffType> BuffsOf(BuildingType level) => Design.VisibleBuffs(level.FinishStates.Effects);
}

/// <summary>The resources that each level provides or takes, without buffs.</summary>
sealed class EffectResourcesBuildingInfoManager(BuildingInfoData data) : ABuildingInfoManager(data)
{
    protected override void SetContent() => SetScroller(
        EffectsOf(SelectedLevel).Select(effect => DynamicResourceView.Of(Design, effect.Item)),
        LevelRows(level => EffectsOf(level).Select(effect => BuildingInfoTableItemData.AmountText(effect.Amount))));

    static IReadOnlyList<ItemAmount> EffectsOf(BuildingType level) => level.FinishStates.Effects.EffectResources;
}
