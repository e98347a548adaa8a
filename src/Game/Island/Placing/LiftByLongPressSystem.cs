using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>A building that is pressed long enough crouches, and jumps into the hand.</summary>
sealed class LiftByLongPressSystem : GameSystem
{
    Entity pressed;

    protected override void OnCreated() => Require<BuildingView>();

    protected override void OnStarted()
    {
        var input = Get<IInputService>();
        input.InputStarted.Add(IslandInput.BuildingLongTap, Crouch);
        input.InputPerformed.Add(IslandInput.BuildingLongTap, Lift);
        input.InputCanceled.Add(IslandInput.BuildingLongTap, Relax);
    }

    protected override void OnStopped()
    {
        var input = Get<IInputService>();
        input.InputStarted.Remove(IslandInput.BuildingLongTap, Crouch);
        input.InputPerformed.Remove(IslandInput.BuildingLongTap, Lift);
        input.InputCanceled.Remove(IslandInput.BuildingLongTap, Relax);
    }

    void Crouch(InputEvent press)
    {
        pressed = Get<IslandPicker>().At(press.Value) ?? default;
        if (CanBeLifted) pressed.Get<BuildingView>().Crouch(((Hold)IslandInput.BuildingLongTap.Gesture).Seconds);
    }

    void Lift(InputEvent press)
    {
        if (!CanBeLifted) return;
        pressed.Get<BuildingView>().Relax();
        // Otherwise the release would tap the lifted building and set it down again.
        Get<IInputService>().CancelAction(IslandInput.SelectGridObject);
        Get<IBuildingPlacement>().BeginMove(pressed);
    }

    void Relax(InputEvent release)
    {
        if (pressed.TryGet<BuildingView>(out var view)) view.Relax();
        pressed = default;
    }

    bool CanBeLifted => pressed.Has<BuildingView>() && pressed.Has<GridTransform>()
        && !pressed.Has<OtherPlayerOwnedTag>() && Get<ITidewoodGlobalsService>().ActiveFlags == TidewoodFlag.None;
}
