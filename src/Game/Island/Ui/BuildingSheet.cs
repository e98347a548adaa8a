/*
 * Lays out a building's model, with a badge for its level, beside a scrolling list. The picture
 * keeps its width and the list takes the rest. Both Add methods put their content into the list,
 * not into the row itself, so callers fill the sheet from top to bottom in the order of their
 * calls.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>A building as a picture, and beside it what it gives.</summary>
sealed class BuildingSheet : Row
{
    const float PictureWidth = 480, PictureHeight = 405;

    static readonly TextStyle
        Plain = TextStyles.Body with { Align = TextAlign.Left },
        Better = TextStyles.Number with { Color = Palette.Green.Bottom.Shaded(.8f) };

    static readonly PlateStyle Line = Plates.Tray with { Colors = Palette.White.WithAlpha(130) };

    /// <summary>
    /// Five fact lines, 72 high with gaps of 9, take 396 of the height of 405; more than that has
    /// to scroll.
    /// </summary>
    readonly Column lines = new() { Spacing = 9 };

    public BuildingSheet(BuildingType building)
    {
        (Spacing, Height) = (30, PictureHeight);
        Picture = new(new ModelView(building.View))
        {
            Width = PictureWidth, Height = PictureHeight,
            Children = [new Badge(new Localizer("building.level", building.BuildingLevel)) { Margin = 12 }],
        };
        Children = [Picture, new ScrollArea { Grow = 1, Content = lines }];
    }

    public CardStage Picture { get; }

    /// <summary>
    /// Replaces the style and margin that the caller gave the text.
    /// </summary>
    public void Add(Localizer text)
    {
        (text.Style, text.Margin) = (Plain, new(6, 0, 0, 9));
        lines.Add(text);
    }

    /// <summary>
    /// Values that are null are left out: Now 5 and Next 8 give 5, an arrow and 8, while Now 5
    /// alone gives just 5.
    /// </summary>
    public void Add(LevelChange change)
    {
        var line = new Row { Spacing = 12 };
        line.Add(new IconView(change.Icon, 54));
        line.Add(new Localizer { Shows = change.Name, Grow = 1, MaxLines = 1, Style = Plain });
        if (change.Now is { } now) line.Add(new Localizer { Shows = now });
        if (change is { Now: not null, Next: not null }) line.Add(new SignView(SignShape.Right, Palette.Groove));
        // The new value is green only when the change is no burden.
        var style = change.IsBurden ? TextStyles.Number : Better;
        if (change.Next is { } next) line.Add(new Localizer { Shows = next, Style = style });
        lines.Add(new Panel
        {
            Style = Line, Height = 72, Padding = new(15, 0, 21, 0), BlocksPointer = false, Children = [line],
        });
    }
}
