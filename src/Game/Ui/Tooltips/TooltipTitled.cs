/*
 * Stacks the parts of a tooltip's text in a column. The constructor adds title and description
 * first, and AddFact and AddRow append below them, so the order of calls is the order on screen.
 */
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>What a tooltip says: a name, a sentence or two, and facts. Any of these may be missing.</summary>
public class TooltipTitled : Column
{
    static readonly TextStyle
        Title = TextStyles.Heading with { Align = TextAlign.Left },
        Body = TextStyles.Soft with { Size = 25, Align = TextAlign.Left },
        Fact = TextStyles.Body with { Size = 25, Align = TextAlign.Left };

    /// <summary>
    /// Null leaves a line out entirely, so a subclass can pass a description alone, as
    /// TooltipWithDescription does.
    /// </summary>
    public TooltipTitled(LocalizerParams? title = null, LocalizerParams? description = null)
    {
        Spacing = 6;
        if (title is not null) Add(new Localizer { Shows = title, Style = Title });
        if (description is not null) Add(new Localizer { Shows = description, Style = Body });
    }

    /// <summary>
    /// The sequence is run through once, here; what it would yield later doesn't reach the row.
    /// </summary>
    public void AddRow(IEnumerable<UiNode> displays) =>
        Add(new Row { Spacing = 12, Margin = new(0, 9, 0, 0), Children = [.. displays] });

    /// <summary>Adds a line with an icon.</summary>
    public void AddFact(string icon, LocalizerParams text) => Add(new Caption
    {
        Icon = icon, IconSize = 42, Label = new Localizer { Shows = text, Style = Fact },
        Gather = Align.Start, Margin = new(0, 6, 0, 0),
    });
}
