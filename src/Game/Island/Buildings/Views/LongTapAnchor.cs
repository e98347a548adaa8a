using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>On a building's view: where the long-tap indicator appears.</summary>
sealed class LongTapAnchor(SceneObject anchor) : Component
{
    public SceneObject LongTapAnchorTransform => anchor;
}
