using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Behaviours;

/// <summary>Keeps its object as wide or as high as another one.</summary>
public sealed class MimicSizeComponent(UiNode target) : Component, IUpdated
{
    public bool MimicWidth { get; init; }
    public bool MimicHeight { get; init; }

    public void Update(float delta)
    {
        var node = (UiNode)Object;
        if (MimicWidth) node.Width = target.Size.X;
        if (MimicHeight) node.Height = target.Size.Y;
    }
}
