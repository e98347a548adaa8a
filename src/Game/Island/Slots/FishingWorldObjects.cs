using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Slots;

public readonly record struct FishingBoatyardTag;

public readonly record struct FishingIslandTag;

/// <summary>How near the fishing boat must come for the entity's indicator to show, in tiles.</summary>
public readonly record struct FishingIndicatorActivationRange(float Value);

/// <summary>The boatyard on the waterfront and the fishers' island before it, each on its slot.</summary>
static class FishingWorldObjects
{
    const string Boatyard = "landmark/boatyard", FishingIsland = "landmark/fishing-camp";
    const float IndicatorRange = 5, SeamlessZoomScale = 1.5f;

    public static void AddTo(GameSetup game)
    {
        game.View(Boatyard, () => new ModelObject
        {
            Key = Boatyard, Components = [new FishingIndicatorSpawnDefinition("tools", height: 3)],
        });
        game.View(FishingIsland, () => new ModelObject { Key = FishingIsland });
        game.WhenComplete(() =>
        {
            var world = game.Get<Engine.Entities.World>();
            Create(world, Boatyard, WorldSlotType.Boatyard)
                .Set<FishingBoatyardTag>().Set(new FishingIndicatorActivationRange(IndicatorRange))
                .Set<FishingInteractableObjectActiveTag>().Set<PlayerOwnedTag>().Set<IgnoreSelectionByTapTag>();
            Create(world, FishingIsland, WorldSlotType.FishingIsland).Set<FishingIslandTag>();
        });
    }

    static Entity Create(Engine.Entities.World world, string view, Id<WorldSlotType> slot) => world.Create()
        .Set(new ViewAssetReference(view))
        .Set(new UsedWorldSlotId(slot.Value))
        .Set(new SeamlessZoomInput(Vector3.Zero, new(SeamlessZoomScale), Vector3.Zero, Vector3.Zero))
        .Set<WorldPosition>().Set<WorldRotation>().Set<WorldScale>().Set<DisabledByType>();
}
