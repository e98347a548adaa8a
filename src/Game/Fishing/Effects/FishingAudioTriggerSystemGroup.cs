/*
 * Registers the sounds of fishing under their keys, then the systems that trigger them. All clips
 * come from one SynthesizedSounds, and volume and pitch make variants of them: the same splash
 * serves the bobber at pitch 1.3 and a fleeing fish at .8.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Fishing.Effects;

/// <summary>The sounds of fishing, and the systems that start and stop them.</summary>
static class FishingAudioTriggerSystemGroup
{
    public static void AddTo(GameSetup game)
    {
        const MultipleInstancesPolicy Overlapping = MultipleInstancesPolicy.AlwaysPlay;
        var made = new SynthesizedSounds(new());
        game.Sound("lapping", new() { Clips = [made.Sea], Bus = AudioBus.Ambience, FadeTime = 1, Volume = .45f });
        // It loops, so whoever starts it has to keep the play id and stop it.
        game.Sound("reel", new() { Clips = [made.Ratchet], ShouldLoop = true, FadeTime = .05f, Volume = .8f });
        game.Sound("bobber", new() { Clips = [made.Splash], Volume = .7f, Pitch = 1.3f, PitchVariation = 2 });
        game.Sound("nibble", new() { Clips = [made.Plop], PitchVariation = 3, WhenMultipleInstances = Overlapping });
        game.Sound("bite", new() { Clips = [made.Bite], Priority = 1, WhenMultipleInstances = Overlapping });
        // Played at the place of the fish, hence the spatial settings. Several fish may flee in
        // one frame, so instances may overlap.
        game.Sound("flee", new()
        {
            Clips = [made.Splash], Volume = .5f, Pitch = .8f, PitchVariation = 3, WhenMultipleInstances = Overlapping,
            SpatialBlend = 1, MinDistance = 8, MaxDistance = 40,
        });

        game.System<TriggerFishingModeSoundSystem>();
        game.System<TriggerCastingModeSoundSystem>();
        game.System<TriggerReelingModeSoundSystem>();
        game.System<TriggerFishingRodSoundSystem>();
        game.System<TriggerActiveBobberSoundSystem>();
        game.System<TriggerNibbleSoundSystem>();
        game.System<TriggerBiteSoundSystem>();
        game.System<TriggerFleeingFishSoundSystem>();
    }
}
