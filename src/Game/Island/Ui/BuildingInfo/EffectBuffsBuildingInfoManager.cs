/*
 * Fills a table with the visible buffs of each building level. The manager takes the ids from the
 * selected level and hands them to the header, which draws one icon for each; every row then reads
 * the buffs of its own level. SetupCell gets a text without an id, so the order of the buffs ties
 * a value to its icon.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>The buffs that each level grants.</summary>
sealed class EffectBuffsBuildingInfoManager(BuildingInfoData data)
    : ABuildingInfoManager(data, () => new EffectBuffsBuildingInfoTableItemView())
{
    protected override ABuildingInfoTableHeader CreateHeader() =>
        new EffectBuffsBuildingInfoTableHeader { Design = Design };

    protected override void SetContent()
    {
        BalancingIds = [.. Design.VisibleBuffs(SelectedLevel.FinishStates.Effects).Select(buff => buff.Id.Value)];
        Header.SetupInfo(BalancingIds);
        SetScroller();
    }
}

sealed class EffectBuffsBuildingInfoTableHeader : ABuildingInfoTableHeader
{
    protected override void Setup(IReadOnlyList<int> ids)
    {
        // An id without a buff, or with one hidden from the player, gets no icon.
        foreach (var id in ids)
            if (Design.Buffs.Find(new(id)) is { HideFromPlayer: false } buff)
                SetIcon(null, LocalizerParams.CreateText(buff.NameKey()), buff.Icon);
    }
}

sealed class EffectBuffsBuildingInfoTableItemView : ABuildingInfoTableItemView
{
    protected override void SetupResources(BuildingInfoTableItemData item)
    {
        foreach (var buff in Design.VisibleBuffs(item.Building.FinishStates.Effects))
            SetupCell(BuffVisualsHelper.GetLocalizerParamsForBuff(buff));
    }
}
