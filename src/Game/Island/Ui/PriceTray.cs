/*
 * Builds a fixed row in the constructor: a display for each cost, then either the reason for an
 * obstacle or the button that runs the given task. Nothing is updated later, so changed costs or a
 * changed obstacle need a new tray.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>What something costs, and the button that pays for it, or why it can't be had.</summary>
sealed class PriceTray : Panel
{
    static readonly TextStyle Reason = TextStyles.Heading with { Align = TextAlign.Right };

    public PriceTray(IReadOnlyList<ItemTransaction> costs, UnavailableReason? obstacle, string label, Func<Task> pay)
    {
        var row = new Row { Height = 123, Spacing = 18 };
        // Amounts of zero or less get no display, so something free shows just the button or the
        // reason.
        foreach (var cost in costs.Where(cost => cost.Amount > 0)) row.Add(new ItemRequirementDisplay(cost));
        if (obstacle is not null)
            row.Add(new Localizer { Shows = obstacle.Reason, Style = Reason, Grow = 1, AlignY = Align.Center });
        else
        {
            // The empty node takes the spare width and so pushes the button to the right.
            row.Add(new UiNode { Grow = 1 });
            row.Add(new Button
            {
                Label = new Localizer(label), Colors = Palette.Green, MinWidth = 330, AlignY = Align.Center,
                ActionAsync = pay,
            });
        }
        Style = Plates.Tray;
        Padding = new(24, 12);
        Children = [row];
    }
}
