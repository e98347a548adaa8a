using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A button with a text, an icon or both.</summary>
public class Button : PressArea
{
    public Button()
    {
        Height = 78;
        Padding = new(30, 6, 30, 12);
        Colors = Palette.Blue;
        Children = [Caption];
    }

    public string Icon { get => Caption.Icon; set => Caption.Icon = value; }

    public Label Label { get => Caption.Label; set => Caption.Label = value; }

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

    protected Caption Caption { get; } = new() { IconSize = 51 };

    protected override Picture? Look(int width, int height) =>
        new Plate(width, height, Plates.Button(Colors, Radius, State));
}
