using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

/// <summary>The player's ship: how it is steered, how it looks and sounds, and what it can reach.</summary>
sealed class FishingShipFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Models(FishingShipModels.AddTo);
        game.View(FishingViews.FishingShipReference, () => new FishingShipView());
        game.View(FishingViews.MovementMarkerReference, () =>
            new ModelObject { Key = FishingShipModels.Marker, Still = false });

        var made = new SynthesizedSounds(new());
        game.Sound("boat-standing", Motor(made.Boat(strokesPerSecond: 4, wash: .03f), volume: .4f));
        game.Sound("boat-moving", Motor(made.Boat(strokesPerSecond: 9, wash: .12f), volume: .8f));

        game.System<FishingShipTappedSystem>();
        game.System<SetFishingShipMovementVectorSystem>();
        game.System<ShipApproachSystem>();
        game.System<StopCreepingShipSystem>();
        game.System<HandleFishingShipStateSystem>();
        game.System<HandleFishingShipMovementMarkerSystem>();
        game.System<HandleFishingShipEffectsSystem>();
        game.System<TriggerFishingShipMovementSoundSystem>();
        game.System<HandleFishingShipIndicatorSystem>();
        game.System<FishingShipOffScreenIndicatorSystem>();
        game.System<HandleFishingInteractableObjectIndicatorSystem>();
    }

    /// <summary>One may still be fading when it is wanted again.</summary>
    static AudioAsset Motor(ClipSource clip, float volume) => new()
    {
        Clips = [clip], Volume = volume, ShouldLoop = true, FadeTime = .4f,
        WhenMultipleInstances = MultipleInstancesPolicy.AlwaysPlay, PreventRepetitionTime = 0,
    };
}
