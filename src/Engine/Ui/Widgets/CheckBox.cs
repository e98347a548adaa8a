using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A toggle with a text beside it: a tick, or in a group the one choice among several.</summary>
public sealed class CheckBox : Toggle
{
    const float BoxSize = 54;

    readonly SignView tick = new(SignShape.Tick, Palette.Green, BoxSize * .8f) { Scale = default };
    readonly Caption caption = new() { Gather = Align.Start };

    public CheckBox()
    {
        TextStyle = TextStyles.Body with { Align = TextAlign.Left };
        Children =
        [
            new Row
            {
                Spacing = 18,
                Children =
                [
                    new Panel
                    {
                        Width = BoxSize, Height = BoxSize, Align = Align.Center,
                        Style = Plates.Hollow, Children = [tick],
                    },
                    caption,
                ],
            },
        ];
    }

    public string Icon { get => caption.Icon; set => caption.Icon = value; }

    public Label Label { get => caption.Label; set => caption.Label = value; }

    protected override void ShowState()
    {
        if (IsEnabled) Tween.Scale(tick, IsOn ? 1 : 0, .2f, IsOn ? Ease.OutBack : Ease.OutQuad);
        else tick.Scale = new(IsOn ? 1 : 0);
    }
}
