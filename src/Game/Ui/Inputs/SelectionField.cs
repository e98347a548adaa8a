using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Inputs;

/// <summary>Looks like a text field and shows what is chosen. A press opens the choice.</summary>
public class SelectionField : PressArea
{
    readonly Localizer text = new() { Style = TextStyles.Body with { Align = TextAlign.Left }, MaxLines = 1, Grow = 1 };

    /// <param name="picture">Stands before the text.</param>
    public SelectionField(UiNode picture)
    {
        Height = 78;
        Padding = new(21, 0);
        Children = [new Row { Spacing = 15, Children = [picture, text, new SignView(SignShape.Down, Palette.Blue)] }];
    }

    public LocalizerParams? Shows { get => text.Shows; protected set => text.Shows = value; }

    protected override Picture? Look(int width, int height) =>
        new Plate(width, height, State == ButtonState.Normal ? Plates.Field : Plates.FocusedField);
}
