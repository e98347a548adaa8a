using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>
/// A held building follows the pointer that has grabbed it, also while the camera moves on at the window's edge.
/// </summary>
sealed class DragBuildingSystem : GameSystem
{
    /// <summary>From the pointer's place on the ground to the middle of the building.</summary>
    Vector3? grip;

    IDisposable? stillness;

    Vector3? Ground => Get<WorldCamera>().GroundAt(Get<IInputService>().PointerPosition);

    protected override void OnCreated() => Require<MoveSelectionTag>();

    protected override void OnStarted()
    {
        var input = Get<IInputService>();
        input.InputStarted.Add(IslandInput.DragBuilding, Grab);
        // A building that was lifted by a long press is in the hand already.
        if (input.IsPointerPressed && !input.IsPointerOverUi) Grab(input.PointerPosition);
    }

    protected override void Update(float delta)
    {
        if (!Get<IInputService>().IsPointerPressed) LetGo();
        if (grip is { } offset && Ground is { } pointer) Get<BuildingPlacement>().MoveTo(pointer + offset);
    }

    protected override void OnStopped()
    {
        LetGo();
        Get<IInputService>().InputStarted.Remove(IslandInput.DragBuilding, Grab);
    }

    void Grab(InputEvent press) => Grab(press.Value);

    void Grab(Vector2 point)
    {
        if (Get<IslandPicker>().At(point) is not { } touched || !touched.Has<MoveSelectionTag>()) return;
        if (Ground is not { } pointer) return;
        grip = touched.Get<WorldPosition>().Value - pointer;
        stillness = Get<IGameCamera>().HoldStill();
    }

    void LetGo()
    {
        stillness?.Dispose();
        (grip, stillness) = (null, null);
    }
}
