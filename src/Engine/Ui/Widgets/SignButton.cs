using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A small round button with a sign instead of words.</summary>
public class SignButton : Button
{
    public SignButton(SignShape sign, Gradient colors, float size = 66)
    {
        Sign = sign;
        Width = size;
        Height = size;
        Colors = colors;
        Padding = 0;
        Children = [new SignView(sign, colors, size * .5f) { Margin = new(0, 0, 0, 6) }];
    }

    public SignShape Sign { get; }
}
