/*
 * Arranges the demolition dialog: a picture next to a column of text and trays, with the button
 * after them. It neither loads the model nor decides whether the button is available;
 * DemolitionDialog does both through Model and Demolish. These two have initializers, so they
 * exist before the constructor's body uses them.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Demolition;

/// <summary>The building as a picture; beside it what goes, what comes back, and whom the island must spare.</summary>
sealed class DemolitionLayout : DialogFrame
{
    public DemolitionLayout(DesignData design, DemolitionDialogData data, IReadOnlyList<ItemTransaction> residents)
    {
        var building = data.Building;
        Width = 1140;
        Icon = "pick";
        Title = new Localizer(design.NameKey(building));
        // Built before the text, since its IsEmpty chooses the text and whether there is a tray
        // for it.
        var info = new DemolitionInfoDisplay(building, data.IsBuildingInStorage);
        var facts = new Column { Grow = 1, Spacing = 12 };
        facts.Add(new Localizer(info.IsEmpty ? "demolish.nothing" : "demolish.text") { Grow = 1 });
        if (!info.IsEmpty) facts.Add(Tray(info));
        // The list is empty for a stored building and for one that houses no ground's workers;
        // then this tray is left out.
        if (residents is not []) facts.Add(Tray(new DemolitionRequirementDisplay(residents)));
        var picture = new CardStage(Model)
        {
            Width = 390, Height = 330, Children = [new Badge(new Localizer("building.level", building.BuildingLevel))],
        };
        Children = [new Row { Spacing = 30, Children = [picture, facts] }, Demolish];
    }

    public BuildingModelLoader Model { get; } = new();

    public Button Demolish { get; } = new()
    {
        Colors = Palette.Red, Label = new Localizer("building.demolish"), MinWidth = 330, AlignX = Align.Center,
    };

    static Panel Tray(UiNode content) =>
        new() { Style = Plates.Tray, Padding = new(24, 9), MinHeight = 105, Children = [content] };
}
