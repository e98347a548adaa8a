/*
 * Fills a table with the resources in each level's effects. The selected level gives the ids for
 * the header's icons, while each row reads the amounts of its own level, so columns fit only if
 * levels list their resources in the same order.
 */
namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>The resources that each level provides or takes, without buffs.</summary>
sealed class EffectResourcesBuildingInfoManager(BuildingInfoData data)
    : ABuildingInfoManager(data, () => new EffectResourcesInfoTableItemView())
{
    protected override ABuildingInfoTableHeader CreateHeader() =>
        new EffectResourcesBuildingInfoTableHeader { Design = Design };

    protected override void SetContent()
    {
        BalancingIds = [.. SelectedLevel.FinishStates.Effects.EffectResources.Select(effect => effect.Item.Id)];
        Header.SetupInfo(BalancingIds);
        SetScroller();
    }
}

sealed class EffectResourcesBuildingInfoTableHeader : ABuildingInfoTableHeader
{
    protected override void Setup(IReadOnlyList<int> ids)
    {
        foreach (var id in ids) SetupResourceIcon(id);
    }
}

sealed class EffectResourcesInfoTableItemView : ABuildingInfoTableItemView
{
    protected override void SetupResources(BuildingInfoTableItemData item)
    {
        foreach (var effect in item.Building.FinishStates.Effects.EffectResources)
        {
            // The sign picks the display: -5 is shown as Deduct, 5 as Increase, and 0 counts as
            // Increase too.
            var type = effect.Amount < 0 ? BuildingInfoDisplayType.Deduct : BuildingInfoDisplayType.Increase;
            SetupCell(GetDisplayLocaParams(effect.Amount, type));
        }
    }
}
