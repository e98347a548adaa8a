/*
 * Registers the hold as a service, fills it from the game state, and names scenes that open each
 * fishing dialog on its own with a sample from the design.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Storage;

/// <summary>The ship's hold, and the dialogs after a catch.</summary>
sealed class FishStorageFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var hold = game.Service(new FishingInventory());
        // The state replaces the whole hold, temporary slot included.
        game.GameState(GameStateStep.FishingStorage, state => hold.SetFishingInventory(state.FishingStorage));

        var design = game.Options.Design;
        game.Scene("fishing/hold", () => new FishingInventoryDialog());
        // ReleaseFishableDialog refuses slot ids below 1, so the default of Heaviest, the
        // temporary slot 0, won't do here.
        game.Scene("fishing/release", () => new ReleaseFishableDialog(Heaviest("mackerel", slot: 1)));
        game.Scene("fishing/catch", () => new FishingCatchDialog(Heaviest("lionfish")));
        game.Scene("fishing/catch-junk", () => new FishingCatchDialog(Heaviest("oldBoot")));
        game.Scene("fishing/treasure", () =>
            new FishingTreasureCatchDialog(design.Constants.Fishing.Treasure[0].ToItemParam()));

        // Runs only when a scene is opened, so that is when the name is looked up.
        FishingStorageParam Heaviest(string name, int slot = FishingInventory.TempStorageSlotId)
        {
            var fish = design.Fishables[name];
            return new() { Id = slot, FishableId = fish.Id.Value, Weight = fish.MaxWeight };
        }
    }
}
