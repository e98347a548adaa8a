using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A small round button with a sign instead of words.</summary>
public class SignButton : Button
{
    public SignButton(SignShape sign, Gradient colors, float size = 66)
    {
        (Width, Height, Colors, Padding) = (size, size, colors, 0);
        Children = [new SignView(sign, colors, size * .5f) { Margin = new(0, 0, 0, 6) }];
    }

    sealed class SignView : UiNode
    {
        readonly SignShape sign;
        readonly Gradient on;

        public SignView(SignShape sign, Gradient on, float size) =>
            (this.sign, this.on, Width, Height, Align) = (sign, on, size, size, Layout.Align.Center);

        protected override Picture Look(int width, int height) => new Sign(sign, width, on.Bottom);
    }
}
