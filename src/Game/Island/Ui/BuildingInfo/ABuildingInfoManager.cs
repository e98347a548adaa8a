using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>A table with a header of icons and, for most kinds, one row for each building level.</summary>
abstract class ABuildingInfoManager(BuildingInfoData data) : Column
{
    readonly BuildingInfoTableHeader header = new();
    readonly BuildingInfoTableScroller scroller = new();

    protected BuildingInfoData Data => data;

    protected DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>The level that stands: during an upgrade, the one before the building's own.</summary>
    protected BuildingType SelectedLevel
    {
        get
        {
            var level = Design.Buildings[data.BuildingBalancingId];
            return data.IsUnderConstruction ? Design.Levels.Before(level) ?? level : level;
        }
    }

    /// <summary>Calls <see cref="SetScroller"/> once it knows what the table describes.</summary>
    protected abstract void SetContent();

    protected sealed override void OnCreated()
    {
        Spacing = 12;
        SetContent();
        Add(new Panel { Style = Plates.Tray, Padding = 12, Children = [new Column { Children = [header, scroller] }] });
    }

    /// <summary>The list opens at its start, whichever row is highlighted.</summary>
    protected void SetScroller(IEnumerable<DynamicResourceView> columns, IEnumerable<BuildingInfoTableItemData> rows)
    {
        header.SetupInfo(columns);
        scroller.SetData([.. rows]);
    }

    /// <summary>The whole chain of levels, lowest first.</summary>
    protected IEnumerable<BuildingInfoTableItemData> LevelRows(
        Func<BuildingType, IEnumerable<LocalizerParams>> cells) =>
        from level in Design.Levels.Of(SelectedLevel.BuildingGroupId)
        let isHighlighted = data.AllowHighlighting && level.BuildingLevel == SelectedLevel.BuildingLevel
        select new BuildingInfoTableItemData(level.BuildingLevel, isHighlighted, [.. cells(level)]);
}
