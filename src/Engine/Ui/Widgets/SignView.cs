using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A small sign, such as a tick or an arrow.</summary>
public sealed class SignView : UiNode
{
    readonly SignShape sign;
    readonly Gradient on;

    /// <param name="on">What it lies on: its rim is a dark shade of that.</param>
    public SignView(SignShape sign, Gradient on, float size = 33)
    {
        this.sign = sign;
        this.on = on;
        Width = size;
        Height = size;
        Align = Layout.Align.Center;
    }

    protected override Picture Look(int width, int height) => new Sign(sign, width, on.Bottom);
}
