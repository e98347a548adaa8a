using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Hud;

/// <summary>What always lies over the island.</summary>
sealed class Hud : UiNode
{
    public Hud()
    {
        Padding = 30;
        Children =
        [
            new Row
            {
                AlignX = Align.End, AlignY = Align.Start, Spacing = 36,
                Children = [Amount("coin", "12 450"), Amount("wood", "386"), Amount("gem", "85")],
            },
            new Row
            {
                Align = Align.End, Spacing = 24,
                Children = [SquareButton("storage", "hud.storage", 126, Palette.Blue), SquareButton("build", "hud.build", 150, Palette.Orange)],
            },
        ];
    }

    static UiNode Amount(string icon, string amount) => new Panel
    {
        Width = 220, Height = 63, Style = new(Palette.Cream, 32),
        Children = [new IconView(icon, 69) { AlignX = Align.Start, Margin = new(-18, 0, 0, 0) }, new Label { Text = amount }],
    };

    static UiNode SquareButton(string icon, string name, float size, Gradient colors) => new Button
    {
        Width = size, Height = size, AlignY = Align.End, Colors = colors, Radius = 36, Padding = 12,
        Children =
        [
            new IconView(icon, size * .6f) { AlignY = Align.Start },
            new Localizer(name) { Style = TextStyles.On(colors, size * .2f), AlignY = Align.End },
        ],
    };
}
