/*
 * Shows the finished overview lines in a dialog, or a short message if there are none. The choice
 * is made once on creation, and nothing here asks for the lines again, so a later upgrade needs a
 * new pop-up. The list reuses its cells, and each cell can show either a category title or a
 * bonus.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>All bonuses that research has brought so far.</summary>
sealed class ResearchOverviewPopUp(IReadOnlyList<ResearchOverviewCellViewData> lines) : View<bool>
{
    /// <summary>
    /// Counting the lines is enough: a category without bonuses yields no title, so titles never
    /// stand alone in the overview's result.
    /// </summary>
    protected override void OnCreated() => Add(new DialogFrame
    {
        Icon = "chart-up", Title = new Localizer("research.overview"), Width = 960,
        Children = [lines.Count == 0 ? NoResearches() : List()],
    });

    static UiNode NoResearches() => new Column
    {
        Spacing = 21, Margin = new(45, 15),
        Children = [new IconView("books", 168), new Localizer("research.nothingYet")],
    };

    UiNode List() => new Panel
    {
        Style = Plates.Tray,
        Children =
        [
            new RecyclingList<ResearchOverviewCellViewData, ResearchOverviewCellView>
            {
                Items = lines, Spacing = 9, Padding = 21, MaxHeight = 660,
            },
        ],
    };
}

/// <summary>
/// Holds both looks at once, a heading and a card, because a recycled cell may have to change from
/// one kind of line to the other.
/// </summary>
sealed class ResearchOverviewCellView : ListCell<ResearchOverviewCellViewData>
{
    readonly Localizer title = new() { Style = TextStyles.Heading };
    readonly IconView icon = new(size: 57);
    readonly Localizer description = new() { Grow = 1, Style = TextStyles.Body with { Align = TextAlign.Left } };
    readonly Localizer amount = new() { Style = ResearchDialogHelper.GainStyle };
    readonly Panel bonus;

    public ResearchOverviewCellView()
    {
        Height = 81;
        bonus = new()
        {
            Style = Plates.Card, Padding = new(24, 0),
            Children = [new Row { Spacing = 18, Children = [icon, description, amount] }],
        };
        Children = [title, bonus];
    }

    protected override void Fill(ResearchOverviewCellViewData line)
    {
        // Both are set at each fill, since the cell may have shown the other kind before.
        title.Active = line.IsCategoryTitle;
        bonus.Active = !line.IsCategoryTitle;
        // Heading and card get the same text, as only one of them is visible. For a title, the
        // icon and amount below go into the hidden card.
        title.Shows = description.Shows = line.Text;
        icon.Icon = line.BuffIconReference;
        amount.Shows = line.BuffLocalizerParams;
    }
}
