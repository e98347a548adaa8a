/*
 * Builds samples of widgets that take input: toggles, tabs, buttons that slide away and back, and
 * number controls. The methods are independent of each other and return new trees. Starting values
 * are set before a tree is returned, and the actions work on the widgets they have captured.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

static class InputScenes
{
    public static UiNode Toggles()
    {
        // Ties the three check boxes together; the sliders beside them belong to no group.
        var group = new ToggleGroup();
        var first = new CheckBox { Label = "Windward", Icon = "sailboat", Group = group };
        first.SetSilently(true);
        var music = new ToggleSlider();
        music.SetSilently(true);
        return new Row
        {
            Spacing = 90,
            Children =
            [
                new Column
                {
                    Spacing = 24,
                    Children =
                    [
                        first,
                        new CheckBox { Label = "Leeward", Icon = "anchor", Group = group },
                        new CheckBox { Label = "A choice that can't be had", Group = group, IsAvailable = false },
                    ],
                },
                new Column
                {
                    Spacing = 24, Children = [music, new ToggleSlider(), new ToggleSlider { IsAvailable = false }],
                },
            ],
        };
    }

    /// <summary>
    /// The pages are given as functions, so their labels aren't created along with the tabs'
    /// descriptions.
    /// </summary>
    public static UiNode Tabs() => new Tabs(
        new("house", "Houses") { Page = () => new Label { Text = "Where people live" } },
        new("factory", "Production") { Page = () => new Label { Text = "What people make" } },
        new("tree", "Decoration") { Page = () => new Label { Text = "What people like" } })
    {
        Width = 1100, Height = 300,
    };

    public static UiNode Sliding()
    {
        var row = new Row { Slides = true, Spacing = 18, Height = 90, Gather = Align.Center };
        // Made into a list because the row and "Bring them back" must work on the same five
        // buttons; a lazy query would create new ones for each.
        var buttons = Enumerable.Range(1, 5).Select(number => new Button { Label = $"{number}", Width = 120 }).ToList();
        // Add returns the button, and the loop variable is new in each round, so a press moves the
        // button that was pressed. The offset of 90 equals the row's height.
        foreach (var button in buttons) row.Add(button).ActionAsync = () => button.LeaveAsync(new(0, 90));
        return new Column
        {
            Width = 900, Spacing = 30,
            Children =
            [
                row,
                new Button
                {
                    Label = "Bring them back", Colors = Palette.Orange, AlignX = Align.Center,
                    ActionAsync = () => Task.WhenAll(buttons.Select(button => button.EnterAsync(new(0, 90)))),
                },
            ],
        };
    }

    public static UiNode Numbers()
    {
        var bar = new ProgressBar { Width = 500, Children = [new Label { Text = "1840 / 2500" }] };
        // Fills 1840 / 2500, that is .736 of the bar.
        bar.Show(1840, 0, 2500);
        // The slider's 0 to 100 becomes the bar's 0 to 1, so 40 gives .4. Max and the divisor have
        // to change together.
        var slider = new Slider
        {
            Width = 500, Max = 100, Step = 1,
            Changed = value => bar.Share = (float)value / 100,
        };
        slider.SetSilently(40);
        return new Column
        {
            Spacing = 45,
            Children =
            [
                bar, slider,
                new Stepper { Min = 1, Max = 20 },
            ],
        };
    }
}
