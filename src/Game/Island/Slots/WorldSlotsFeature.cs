/*
 * Sets up the slot systems, the static slots and the fishing landmarks that stand on such slots.
 * The static slots are created only when the game's set-up is complete.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Slots;

/// <summary>Numbered places beside the grids and on buildings, on which other features stand their things.</summary>
sealed class WorldSlotsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.System<HandleWorldSlotsSystem>();
        game.System<WorldSlotMovementSystem>();
        game.System<WorldSlotCleanupSystem>();
        game.WhenComplete(() => CreateStaticSlots(game));
        FishingWorldObjects.AddTo(game);
    }

    static void CreateStaticSlots(GameSetup game)
    {
        // Slots with a building group are left to BuildingSlotAnchors, which makes them per
        // building. Those created here get no WorldPosition, so WorldSlotMovementSystem passes
        // them over.
        foreach (var slot in game.Options.Design.WorldSlots.Where(slot => slot.BuildingGroupId is null))
            game.Get<Engine.Entities.World>().Create()
                .Set(new WorldSlot(slot.Id.Value, slot.Position.ToVector3(), Coordinates.ToRotation(slot.Rotation),
                    new Vector3((float)slot.Scale)))
                .Set(new WorldSlotUsage(null));
    }
}
