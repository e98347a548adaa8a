using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Game.Ui.Hud;

public enum HudCorner { TopLeft, TopRight, BottomLeft, BottomRight }

/// <summary>
/// What always lies over the island: a row in each corner, from left to right. Features add their own.
/// </summary>
public sealed class Hud : UiNode
{
    readonly Row[] corners;

    public Hud()
    {
        (Name, Padding) = ("hud", 30);
        Children = corners =
        [
            Corner(Align.Start, Align.Start), Corner(Align.End, Align.Start),
            Corner(Align.Start, Align.End), Corner(Align.End, Align.End),
        ];
    }

    public UiNode this[HudCorner corner] => corners[(int)corner];

    static Row Corner(Align x, Align y) => new() { AlignX = x, AlignY = y, Spacing = 36 };
}
