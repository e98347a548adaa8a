using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Controls;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>Fishing from the ship: casting, the fish at the bobber, reeling in, and the catch.</summary>
sealed class FishingFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var fishing = game.Service(new FishingService());
        game.GameState(GameStateStep.FishingSlots, state => fishing.SetFishingSlotData(state.FishingSlot));

        foreach (var map in (InputMap[])[FishingInput.Fishing, FishingInput.Casting, FishingInput.Reeling])
        {
            game.InputMap(map);
            game.Add(new BlockedByDialogs(map));
        }

        game.System<HandleCurrentFishingInputSystem>();
        game.System<SetMovementVelocitySystem>();
    }
}
