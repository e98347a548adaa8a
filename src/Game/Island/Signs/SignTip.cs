using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>The point of a speech bubble.</summary>
sealed class SignTip : UiNode
{
    protected override Picture Look(int width, int height) => new Tip(width, height, Palette.Cream.Bottom);
}
