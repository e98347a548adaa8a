using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Placing;

sealed class LongTapRing : UiNode
{
    const float Diameter = 96;

    /// <summary>The fill is painted in so many pictures, which are cached.</summary>
    const int Steps = 24;

    int step;

    /// <param name="center">In layout units.</param>
    public LongTapRing(Vector2 center)
    {
        (Width, Height) = (Diameter, Diameter);
        Align = Align.Start;
        Position = new(center - new Vector2(Diameter / 2), 0);
        Children = [new IconView("move", 48) { Align = Align.Center }];
    }

    public void Fill(float seconds)
    {
        Tween.Scale(this, 1, .12f, Ease.OutBack, from: .5f);
        Tween.Count(this, 0, Steps, seconds, Show, Ease.Linear);
    }

    protected override Picture Look(int width, int height) => new Ring(width, (float)step / Steps);

    void Show(long reached)
    {
        step = (int)reached;
        Repaint();
    }
}
