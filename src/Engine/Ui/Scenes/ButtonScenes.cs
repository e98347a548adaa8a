/*
 * Shows buttons in their colours and states, nine in three columns: plain and coloured ones, two
 * that aren't available, a label too long for its button, an icon alone and a sign. None is given
 * an action, so they serve for looking at and for trying the press itself.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

static class ButtonScenes
{
    public static UiNode Create() => new Grid
    {
        Columns = 3, Spacing = new(30, 30), Width = 1200,
        Children =
        [
            new Button { Label = "Visit" },
            new Button { Label = "Continue", Colors = Palette.Orange },
            new Button { Label = "120", Icon = "coin", Colors = Palette.Green },
            new Button { Label = "Leave", Colors = Palette.Red },
            new Button { Label = "Locked", IsAvailable = false },
            new Button { Label = "1 200", Icon = "coin", Colors = Palette.Green, IsAvailable = false },
            new Button { Label = "A text that is much too long for such a small button", Icon = "star" },
            new Button { Icon = "gear", Width = 78, Align = Align.Center },
            new SignButton(SignShape.Plus, Palette.Green) { Align = Align.Center },
        ],
    };
}
