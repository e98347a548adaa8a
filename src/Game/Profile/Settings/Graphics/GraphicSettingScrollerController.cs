/*
 * Shows the graphics choices in a two-lane list and applies the one that the player picks. Rebuild
 * has the factory fill the shared data list from the current settings, and TemplateOf chooses a
 * cell for each row. A pick runs from the cell's check box through the callback made in Choice to
 * the graphics service, and then rebuilds the rows so that the ticks follow.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings.Graphics;

/// <summary>The quality levels and the frame rates, two to a line. One of each is ticked.</summary>
sealed class GraphicSettingScrollerController : Panel
{
    /// <summary>
    /// One list for the whole life of the panel: Rebuild empties and refills it, and never puts
    /// another in its place.
    /// </summary>
    readonly List<AGraphicSettingEntryData> data = [];
    readonly RecyclingList<AGraphicSettingEntryData> list;
    /// <summary>
    /// The same kind of cell with different actions. They are separate templates because the action
    /// is fixed when a cell is created, so a recycled quality cell must not come back as a frame
    /// rate.
    /// </summary>
    readonly CellTemplate<AGraphicSettingEntryData> qualityCell, frameRateCell;
    /// <summary>
    /// Takes a whole line, so that the choices below a header start in the first lane.
    /// </summary>
    readonly CellTemplate<AGraphicSettingEntryData> headerCell = new(() => new GraphicSettingHeaderCellView())
    {
        FillsLine = true,
    };

    public GraphicSettingScrollerController()
    {
        Style = Plates.Card;
        Padding = new(15, 21);
        qualityCell = Choice(level => Graphics.SetQualityLevel(level));
        frameRateCell = Choice(rate => Graphics.SetTargetFrameRate(rate));
        list = Add(new RecyclingList<AGraphicSettingEntryData>
        {
            Lanes = 2, Spacing = 12, Padding = new(12, 0), Template = TemplateOf,
        });
    }

    IGraphicsSettingsService Graphics => Get<IGraphicsSettingsService>();

    protected override void OnEnabled()
    {
        // In the background the frame rate is none of those offered.
        Listen<ApplicationDidEnterForegroundEvent>(_ => Rebuild());
        Rebuild();
        list.Items = data;
    }

    /// <summary>
    /// Rows can't be changed once made, so a new choice means new rows. Moving from 60 to 120, for
    /// instance, alters two of them: one loses its tick and one gains it.
    /// </summary>
    void Rebuild()
    {
        data.Clear();
        new GraphicSettingEntryFactory(Graphics).FillGraphicSettingEntryList(data);
        list.Refresh();
    }

    /// <summary>
    /// A row of an unknown type is logged and still gets a cell, since the list needs one; the
    /// quality cell leaves itself unfilled for data that isn't a selection.
    /// </summary>
    CellTemplate<AGraphicSettingEntryData> TemplateOf(AGraphicSettingEntryData entry)
    {
        if (entry.EntryType == GraphicSettingEntryType.HeaderEntry) return headerCell;
        if (entry.EntryType == GraphicSettingEntryType.FrameRateTargetEntry) return frameRateCell;
        if (entry.EntryType != GraphicSettingEntryType.GraphicsQualitySettingEntry)
            Log.Error<GraphicSettingScrollerController>(
                $"Tried to get cell view for data index {data.IndexOf(entry)} but data has unhandled type: "
                + entry.EntryType);
        return qualityCell;
    }

    /// <summary>
    /// The factory runs once per cell, not per row, so the callback must take its row from the
    /// argument.
    /// </summary>
    CellTemplate<AGraphicSettingEntryData> Choice(Action<int> apply) => new(() =>
    {
        var cell = new GraphicSettingSelectionEntryCellView();
        cell.SetSelectionToggleCallback(entry =>
        {
            // The id becomes a value first: frame rate id 1 applies 60. Applying comes before
            // Rebuild, which reads the settings back; the other way round, the tick would stay on
            // the old choice.
            apply(GraphicSettingEntryFactory.GetAvailableDataFromId(entry.EntryType, entry.Id));
            Rebuild();
        });
        return cell;
    });
}

sealed class GraphicSettingHeaderCellView : ListCell<AGraphicSettingEntryData>
{
    readonly Localizer text = new() { Style = TextStyles.Heading };
    readonly Caption caption;

    public GraphicSettingHeaderCellView()
    {
        Height = 60;
        caption = Add(new Caption { IconSize = 54, Label = text, Gather = Align.Start });
    }

    protected override void Fill(AGraphicSettingEntryData item)
    {
        // The cast holds because the factory gives the header type to header rows alone, and
        // TemplateOf sends just that type here.
        var header = (GraphicSettingHeaderEntryData)item;
        caption.Icon = header.Icon;
        text.Shows = header.HeaderLocalizerParams;
    }
}

/// <summary>
/// Shows one choice as a check box with a label. Cells are recycled, so it keeps no row of its own
/// beyond the current Item.
/// </summary>
sealed class GraphicSettingSelectionEntryCellView : ListCell<AGraphicSettingEntryData>
{
    readonly Localizer label = new() { MaxLines = 1 };
    readonly CheckBox toggle;

    public GraphicSettingSelectionEntryCellView()
    {
        Height = 54;
        // In a group, a press can't clear the tick.
        toggle = Add(new CheckBox { Group = new(), Label = label });
    }

    /// <summary>
    /// Reads Item at the press, because the cell may have been filled with another row since the
    /// callback was set. A second call replaces the first callback.
    /// </summary>
    public void SetSelectionToggleCallback(Action<GraphicSettingSelectionEntryData> picked) => toggle.Changed = _ =>
    {
        if (Item is GraphicSettingSelectionEntryData entry) picked(entry);
    };

    protected override void Fill(AGraphicSettingEntryData item)
    {
        if (item is not GraphicSettingSelectionEntryData entry) return;

        label.Shows = entry.LabelParams;
        // Silently, since filling a cell while scrolling or rebuilding is not a pick and must not
        // apply anything.
        toggle.SetSilently(entry.IsSelected);
    }
}
