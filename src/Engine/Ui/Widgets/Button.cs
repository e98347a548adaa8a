using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A button with a text, an icon or both.</summary>
public class Button : PressArea
{
    readonly Caption caption = new() { IconSize = 51 };

    public Button()
    {
        Height = 78;
        Padding = new(30, 6, 30, 12);
        Colors = Palette.Blue;
        Children = [caption];
    }

    public string Icon { get => caption.Icon; set => caption.Icon = value; }

    public Label Label { get => caption.Label; set => caption.Label = value; }

    /// <summary>Green pays, orange is the main thing, blue leads somewhere, red ends or destroys.</summary>
    public Gradient Colors
    {
        get;
        set
        {
            field = value;
            TextStyle = TextStyles.On(value, 34);
            Repaint();
        }
    }

    /// <summary>Rounds its corners.</summary>
    public float Radius { get; set; } = Plates.Round;

    protected override Picture? Look(int width, int height) =>
        new Plate(width, height, Plates.Button(Colors, Radius, State));
}
