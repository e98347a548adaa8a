/*
 * Has the camera follow the tagged entity, calling it only when the target differs from the one in
 * focused.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>The camera stays with what is selected.</summary>
sealed class FocusCameraOnSelectionSystem : GameSystem
{
    Entity focused;

    Query Selected => World.With<InteractableObjectSelectedTag>();

    protected override void OnCreated() => Require(Selected);

    protected override void Update(float delta)
    {
        if (Selected.First is not { } target || target == focused) return;
        focused = target;
        Get<IGameCamera>().Follow(target, ZoomMode.ZoomInOnly);
    }

    protected override void OnStopped()
    {
        Get<IGameCamera>().StopFollowing(focused);
        // If this were kept, selecting the same entity again would count as already followed, and
        // the camera would stay put.
        focused = default;
    }
}
