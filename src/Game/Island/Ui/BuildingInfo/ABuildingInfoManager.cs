using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>Decides what a table describes and which rows it has: mostly one for each building level.</summary>
abstract class ABuildingInfoManager(BuildingInfoData data, Func<ABuildingInfoTableItemView> createRow) : Column
{
    readonly BuildingInfoTableScroller scroller = new(createRow);

    protected BuildingInfoData Data => data;

    protected DesignData Design => Get<IBalancingDataService>().Current;

    protected ABuildingInfoTableHeader Header { get; private set; } = null!;

    /// <summary>The level that stands: during an upgrade, the one before the building's own.</summary>
    protected BuildingType SelectedLevel { get; private set; } = null!;

    /// <summary>What the header and every row describe.</summary>
    protected IReadOnlyList<int> BalancingIds { get; set; } = [];

    /// <summary>For a row's callback. The managers' own rows have none, so their lists open at the start.</summary>
    public void OnTableInfoSet() => scroller.JumpToHighlightedCell();

    protected abstract ABuildingInfoTableHeader CreateHeader();

    /// <summary>Sets <see cref="BalancingIds"/> and the header, and then calls <see cref="SetScroller"/>.</summary>
    protected abstract void SetContent();

    /// <summary>The whole chain of levels, lowest first.</summary>
    protected virtual IEnumerable<BuildingInfoTableItemData> ScrollerData =>
        from level in Design.Levels.Of(SelectedLevel.BuildingGroupId)
        let isHighlighted = data.AllowHighlighting && level.BuildingLevel == SelectedLevel.BuildingLevel
        select new BuildingInfoTableItemData(level, BalancingIds, isHighlighted)
        {
            ServerBuildingId = data.BuildingServerId, BuildingGroundId = data.BuildingGroundId,
        };

    protected void SetScroller() => scroller.SetData([.. ScrollerData]);

    protected sealed override void OnCreated()
    {
        var level = Design.Buildings[data.BuildingBalancingId];
        SelectedLevel = data.IsUnderConstruction ? Design.Levels.Before(level) ?? level : level;
        Header = CreateHeader();
        Spacing = 12;
        SetContent();
        Add(new Panel { Style = Plates.Tray, Padding = 12, Children = [new Column { Children = [Header, scroller] }] });
    }
}
