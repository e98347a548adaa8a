using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings.Graphics;

/// <summary>The quality levels and the frame rates, side by side. One of each is ticked.</summary>
sealed class GraphicSettingScrollerController : Grid
{
    readonly List<GraphicSettingSelectionEntryCellView> choices = [];

    IGraphicsSettingsService Graphics => Get<IGraphicsSettingsService>();
    List<AGraphicSettingEntryData> Entries => new GraphicSettingEntryFactory(Graphics).FillGraphicSettingEntryList();

    protected override void OnCreated()
    {
        Spacing = new(21, 0);
        Column? group = null;
        foreach (var entry in Entries)
        {
            if (entry is GraphicSettingHeaderEntryData header)
            {
                group = new() { Spacing = 12, Children = [new GraphicSettingHeaderCellView(header)] };
                Add(new Panel { Style = Plates.Card, Padding = new(27, 21), Children = [group] });
            }
            else choices.Add(group!.Add(new GraphicSettingSelectionEntryCellView(Pick)));
        }
    }

    protected override void OnEnabled()
    {
        // In the background the frame rate is none of those offered.
        Listen<ApplicationDidEnterForegroundEvent>(_ => Show());
        Show();
    }

    void Show()
    {
        foreach (var (cell, entry) in choices.Zip(Entries.OfType<GraphicSettingSelectionEntryData>()))
            cell.SetData(entry);
    }

    void Pick(GraphicSettingSelectionEntryData entry)
    {
        var value = GraphicSettingEntryFactory.GetAvailableDataFromId(entry.EntryType, entry.Id);
        if (entry.EntryType == GraphicSettingEntryType.FrameRateTargetEntry) Graphics.SetTargetFrameRate(value);
        else Graphics.SetQualityLevel(value);
        Show();
    }
}

sealed class GraphicSettingHeaderCellView : Row
{
    public GraphicSettingHeaderCellView(GraphicSettingHeaderEntryData header) => Add(new Caption
    {
        Icon = header.Icon, IconSize = 54,
        Label = new Localizer { Shows = header.HeaderLocalizerParams, Style = TextStyles.Heading },
    });
}

sealed class GraphicSettingSelectionEntryCellView : UiNode
{
    readonly Localizer label = new();
    readonly CheckBox toggle;
    GraphicSettingSelectionEntryData? currentData;

    public GraphicSettingSelectionEntryCellView(Action<GraphicSettingSelectionEntryData> picked) =>
        toggle = Add(new CheckBox
        {
            // In a group, a press can't clear the tick.
            Group = new(), Label = label,
            Changed = _ =>
            {
                if (currentData is not null) picked(currentData);
            },
        });

    public void SetData(GraphicSettingSelectionEntryData entry)
    {
        currentData = entry;
        label.Shows = entry.LabelParams;
        toggle.SetSilently(entry.IsSelected);
    }
}
