/*
 * Shows the buffs of a research, one row for each level, with a chooser for the related volumes.
 * SetContent finds the volumes and hands the chooser a callback; only that callback,
 * UpdateTableInfo, fills the table. It sets ownedLevel and BalancingIds, from which ScrollerData
 * makes the rows. The header gets research ids, but the rows get buff ids.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Research;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>The buff of each level of a research. The arrows step through the volumes of its overview type.</summary>
sealed class ResearchBuildingInfoManager(BuildingInfoData data)
    : ABuildingInfoManager(data, () => new BuffedByResearchBuildingInfoItemView())
{
    /// <summary>
    /// The player's level in the volume on show. It changes with each volume; at 0 no row is
    /// highlighted, since rows count from 1.
    /// </summary>
    int ownedLevel;

    /// <summary>One row for each research level, however many levels the building has.</summary>
    protected override IEnumerable<BuildingInfoTableItemData> ScrollerData =>
        from level in Enumerable.Range(1, BalancingIds.Count)
        let isHighlighted = Data.AllowHighlighting && level == ownedLevel
        select new BuildingInfoTableItemData(SelectedLevel, BalancingIds, isHighlighted) { CurrentItemLevel = level };

    protected override ABuildingInfoTableHeader CreateHeader() =>
        new BuffedByResearchBuildingInfoTableHeader { Design = Design };

    protected override void SetContent()
    {
        // The default item must be a research of the expected category; otherwise the error is
        // logged and the table stays without header and chooser.
        var wanted = Design.Researches.Find(new(Data.DefaultItemBalancingId));
        if (wanted is null || wanted.Category != Data.ResearchCategory)
        {
            Log.Error<ResearchBuildingInfoManager>("No research ids found");
            return;
        }
        // The wanted research passes its own filter, so the list isn't empty and the header can
        // read its first id.
        var volumes = Design.Researches
            .Where(other => other.Category == wanted.Category && other.OverviewType == wanted.OverviewType).ToList();
        Header.SetupInfo([.. volumes.Select(volume => volume.Id.Value)]);
        var chooser = Add(new BuildingInfoChooser());
        chooser.Setup(volumes.Count, volumes.IndexOf(wanted), index => UpdateTableInfo(chooser, volumes[index]));
    }

    void UpdateTableInfo(BuildingInfoChooser chooser, ResearchType research)
    {
        chooser.Show(research.Icon, CreateText("buildingInfo.volume", CreateUnlocalizedPlainText(research.Volume)));
        Get<IResearchService>().TryGetResearchLevel(research.Id, out ownedLevel);
        // Takes the first buff of each level: buffs [7, 8] and [9] give the ids 7 and 9. A row
        // finds its buff by position, so the count matches the levels only while each level has a
        // buff.
        BalancingIds =
            [.. research.ResearchLevel.SelectMany(level => level.EffectBuffId.Take(1)).Select(id => id.Value)];
        SetScroller();
    }
}

/// <summary>The resource that the first research's first buff changes; failing that, the research.</summary>
sealed class BuffedByResearchBuildingInfoTableHeader : ABuildingInfoTableHeader
{
    protected override void Setup(IReadOnlyList<int> ids)
    {
        if (!Design.Researches.TryGet(new(ids[0]), out var research))
        {
            LogError($"No ResearchBalancingAsset found for research id {ids[0]}");
            return;
        }
        // A research without levels, or whose first level has no buff, leaves the header without
        // an icon.
        if (research.ResearchLevel is not [{ EffectBuffId: [var id, ..] }, ..]) return;
        if (!Design.Buffs.TryGet(id, out var buff)) LogError($"No BuffBalancingAsset found for buff id {id.Value}");
        else if (buff is { Target: BuffTarget.Cost or BuffTarget.Reward, TargetId.Id: int resource })
            SetupResourceIcon(resource);
        else SetIcon(null, CreateText(research.DescriptionKey()), research.Icon);
    }

    static void LogError(string message) => Log.Error<BuffedByResearchBuildingInfoTableHeader>(message);
}

/// <summary>
/// Turns the row's level into a place in the buff ids: level 3 reads index 2. A level outside 1 to
/// the number of ids shows its number but no buff.
/// </summary>
sealed class BuffedByResearchBuildingInfoItemView : ABuildingInfoTableItemView
{
    protected override void SetupResources(BuildingInfoTableItemData item)
    {
        var level = item.CurrentItemLevel;
        SetupBuildingLevelDisplay(level);
        if (level >= 1 && level <= item.ItemBalancingIds.Count)
            SetupCell(BuffVisualsHelper.GetLocalizerParamsForBuff(Design, new(item.ItemBalancingIds[level - 1])));
    }
}
