using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>The blue plate with a dialog's title.</summary>
public sealed class TitlePlate : UiNode
{
    public const float Thickness = 96;

    public TitlePlate()
    {
        MinWidth = 420;
        MaxWidth = 1000;
        Height = Thickness;
        Align = Align.Center;
        // It reaches beyond the dialog's panel, where a tap would close the dialog.
        BlocksPointer = true;
        Padding = new(51, 6, 51, 12);
        TextStyle = TextStyles.On(Palette.Blue, 51);
        Children = [Caption];
    }

    public Caption Caption { get; } = new() { IconSize = 69, Spacing = 18 };

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plates.Button(Palette.Blue));
}
