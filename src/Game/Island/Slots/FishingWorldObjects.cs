/*
 * Registers the views of the boatyard, the fishing island and the rowing boats, and creates their
 * entities once the game is set up. The first two are given only a slot id and are moved into
 * place by HandleWorldSlotsSystem, while the boats get fixed positions from the landscape. A tap
 * on any of them ends in TellAsync, which picks the text.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Ship;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Slots;

public readonly record struct FishingBoatyardTag;

public readonly record struct FishingIslandTag;

/// <summary>How near the fishing boat must come for the entity's indicator to show, in tiles.</summary>
public readonly record struct FishingIndicatorActivationRange(float Value);

/// <summary>The boatyard on the waterfront and the fishers' island before it, each on its slot.</summary>
static class FishingWorldObjects
{
    /// <summary>
    /// Each key ties a registered view to the entities that refer to it. RowBoat is also compared
    /// with the landscape's props, so it must stay equal to the view name used there.
    /// </summary>
    const string Boatyard = "landmark/boatyard", FishingIsland = "landmark/fishing-camp", RowBoat = "boat/row";
    const float IndicatorRange = 9, SeamlessZoomScale = 1.5f;

    public static void AddTo(GameSetup game)
    {
        // The box is 3.8 wide, 2.6 high and 5 deep, and reaches further towards positive z (3)
        // than towards negative z (2).
        game.View(Boatyard, () => new ModelObject
        {
            Key = Boatyard,
            Components =
            [
                new FishingIndicatorSpawnDefinition("tools", height: 3),
                BoxCollider.Around(new(new(-1.9f, 0, -2), new(1.9f, 2.6f, 3)), IslandLayers.Interactable),
            ],
        });
        game.View(FishingIsland, () => new ModelObject
        {
            Key = FishingIsland,
            Components = [BoxCollider.Around(new(new(-2, 0, -2), new(2, 3, 2)), IslandLayers.Interactable)],
        });
        // The boat itself is part of the landscape.
        game.View(RowBoat, () => new SceneObject
        {
            Components = [BoxCollider.Around(new(new(-.9f, 0, -1.8f), new(.9f, 1, 1.8f)), IslandLayers.Interactable)],
        });
        // Creating the entities waits until set-up is complete, whereas the views above are
        // registered at once.
        game.WhenComplete(() =>
        {
            var world = game.Get<Engine.Entities.World>();
            // The new entity starts with default position, rotation and scale.
            // HandleWorldSlotsSystem overwrites them when it finds a slot with this id; until then
            // the entity stays where it is.
            world.CreateOnSlot(Boatyard, WorldSlotType.Boatyard, SeamlessZoomScale)
                .Set<FishingBoatyardTag>().Set(new FishingIndicatorActivationRange(IndicatorRange))
                .Set<FishingInteractableObjectActiveTag>().Set<PlayerOwnedTag>().Set<IgnoreSelectionByTapTag>()
                .Set(new DisableOnTidewoodFlag(TidewoodFlag.Boatyard)) // Its room stands there meanwhile.
                .Set(Tells("boatyard", FeatureUnlockType.Boatyard));
            world.CreateOnSlot(FishingIsland, WorldSlotType.FishingIsland, SeamlessZoomScale)
                .Set<FishingIslandTag>().Set(Tells("fishingIsland", FeatureUnlockType.Fishing));
            // Boats use no slots. A prop's position counts from its ground's origin, so with the
            // origin at (40, 0, 20) a prop at (3, 0, -2) gives a boat at (43, 0, 18). The rotation
            // is taken from the prop alone.
            foreach (var ground in game.Options.Design.BuildingGrounds)
                foreach (var boat in ground.Landscape.Props.Where(prop => prop.View == RowBoat))
                    world.Create().Set(new ViewAssetReference(RowBoat))
                        .Set(new WorldPosition(ground.Layout.OriginPosition.ToVector3() + boat.Position.ToVector3()))
                        .Set(new WorldRotation(Coordinates.ToRotation(boat.Rotation)))
                        .Set(Tells("rowBoat", FeatureUnlockType.Fishing));
        });

        // Only the name and the feature are fixed here. Whether the feature is unlocked is asked
        // at each tap, so the text changes without the entity being touched.
        OpenViewOnTap Tells(string name, Id<FeatureUnlockType> feature) => new(_ => TellAsync(game, name, feature));
    }

    /// <summary>From land, a tap says what it is, or from which level on it will be of use.</summary>
    static Task TellAsync(GameSetup game, string name, Id<FeatureUnlockType> feature)
    {
        // For "boatyard" the key is landmarks.boatyard, or landmarks.boatyard.locked with the
        // level as its parameter. A feature without requirements or without a minimum level counts
        // as level 1.
        var text = game.Get<IFeatureUnlockService>().IsFeatureUnlocked(feature)
            ? LocalizerParams.CreateText($"landmarks.{name}")
            : LocalizerParams.CreateText($"landmarks.{name}.locked",
                game.Options.Design.FeatureUnlocks[feature].Requirements?.MinPlayerLevel ?? 1);
        return game.Get<IFloatingTextService>().ShowTextAsync(game.Get<IInputService>().PointerPosition, text);
    }
}
