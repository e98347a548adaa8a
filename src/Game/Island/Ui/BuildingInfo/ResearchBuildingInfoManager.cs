using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Research;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>The buff of each level of a research. The arrows step through the volumes of its overview type.</summary>
sealed class ResearchBuildingInfoManager(BuildingInfoData data) : ABuildingInfoManager(data)
{
    protected override void SetContent()
    {
        var wanted = Design.Researches.Find(new(Data.DefaultItemBalancingId));
        if (wanted is null || wanted.Category != Data.ResearchCategory)
        {
            Log.Error<ResearchBuildingInfoManager>("No research ids found");
            return;
        }
        var volumes = Design.Researches
            .Where(other => other.Category == wanted.Category && other.OverviewType == wanted.OverviewType).ToList();
        var chooser = Add(new BuildingInfoChooser());
        chooser.Setup(volumes.Count, volumes.IndexOf(wanted), index =>
        {
            var research = volumes[index];
            chooser.Show(research.Icon, CreateText("buildingInfo.volume", CreateUnlocalizedPlainText(research.Volume)));
            SetScroller(BuffsOf(volumes[0]).Take(1).Select(TargetOf), Rows(research));
        });
    }

    IEnumerable<BuildingInfoTableItemData> Rows(ResearchType research)
    {
        Get<IResearchService>().TryGetResearchLevel(research.Id, out var owned);
        return BuffsOf(research).Select((buff, index) => new BuildingInfoTableItemData(
            Level: index + 1,
            IsHighlighted: index + 1 == owned && Data.AllowHighlighting,
            Cells: [BuffVisualsHelper.GetLocalizerParamsForBuff(buff)]));
    }

    IEnumerable<BuffType> BuffsOf(ResearchType research) =>
        research.ResearchLevel.SelectMany(level => level.EffectBuffId).Select(id => Design.Buffs[id]);

    /// <summary>The resource that the buff changes; the research itself where it changes something else.</summary>
    DynamicResourceView TargetOf(BuffType buff)
    {
        var target = buff.Target is BuffTarget.Cost or BuffTarget.Reward ? buff.TargetId?.Id : null;
        if (target is { } id && Design.Resources.Find(new(id)) is { } resource)
            return DynamicResourceView.Of(Design, resource.Item);
        var research = Design.Researches[new Id<ResearchType>(Data.DefaultItemBalancingId)];
        return new(research.Icon, null, CreateText(research.DescriptionKey()));
    }
}
