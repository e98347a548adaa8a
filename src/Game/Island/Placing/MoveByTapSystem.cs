using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>
/// While a building is in the hand, a tap on the ground calls it there, a tap on itself sets it down, and a tap on
/// another building changes hands.
/// </summary>
sealed class MoveByTapSystem : GameSystem
{
    protected override void OnCreated()
    {
        Require<MoveSelectionTag>();
        Require<InteractableInput>();
    }

    protected override void Update(float delta)
    {
        foreach (var ground in World.With<InteractableInput>().With<OpenGround>()) Call(ground.Get<InteractableInput>().Point);
        foreach (var _ in World.With<InteractableInput>().With<MoveSelectionTag>())
            Guard.InBackground(Get<IBuildingPlacement>().ConfirmAsync);
        if (!Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.EditMode)) return;
        foreach (var building in World.With<InteractableInput>().With<Building>().Without<MoveSelectionTag>())
            Guard.InBackground(() => ChangeHandsAsync(building));
    }

    void Call(Vector2 point)
    {
        if (Get<WorldCamera>().GroundAt(point) is { } place) Get<BuildingPlacement>().MoveTo(place);
    }

    async Task ChangeHandsAsync(Entity next)
    {
        var placement = Get<IBuildingPlacement>();
        if (!await placement.ConfirmAsync()) placement.Cancel();
        placement.BeginMove(next);
    }
}
