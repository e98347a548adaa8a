using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Slots;

public readonly record struct FishingBoatyardTag;

public readonly record struct FishingIslandTag;

/// <summary>How near the fishing boat must come for the entity's indicator to show, in tiles.</summary>
public readonly record struct FishingIndicatorActivationRange(float Value);

/// <summary>The boatyard on the waterfront and the fishers' island before it, each on its slot.</summary>
static class FishingWorldObjects
{
    const string Boatyard = "landmark/boatyard", FishingIsland = "landmark/fishing-camp";
    const float IndicatorRange = 9, SeamlessZoomScale = 1.5f;

    public static void AddTo(GameSetup game)
    {
        game.View(Boatyard, () => new ModelObject
        {
            Key = Boatyard,
            Components =
            [
                new FishingIndicatorSpawnDefinition("tools", height: 3),
                BoxCollider.Around(new(new(-1.9f, 0, -2), new(1.9f, 2.6f, 3)), IslandLayers.Interactable),
            ],
        });
        game.View(FishingIsland, () => new ModelObject { Key = FishingIsland });
        game.WhenComplete(() =>
        {
            var world = game.Get<Engine.Entities.World>();
            world.CreateOnSlot(Boatyard, WorldSlotType.Boatyard, SeamlessZoomScale)
                .Set<FishingBoatyardTag>().Set(new FishingIndicatorActivationRange(IndicatorRange))
                .Set<FishingInteractableObjectActiveTag>().Set<PlayerOwnedTag>().Set<IgnoreSelectionByTapTag>()
                .Set(new DisableOnTidewoodFlag(TidewoodFlag.Boatyard)); // Its room stands there meanwhile.
            world.CreateOnSlot(FishingIsland, WorldSlotType.FishingIsland, SeamlessZoomScale).Set<FishingIslandTag>();
        });
    }
}
