/*
 * Plays the sounds that go with the modes of fishing, the line, the bobber and the fish. Most
 * systems let their requirement do the work: OnStarted plays when it is first met, OnStopped when
 * it no longer is. The nibble, bite and flee systems check in Update instead, because their
 * moments fall within a phase.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.Sounds;

namespace Kestrel.Tidewood.Game.Fishing.Effects;

abstract class FishingSoundSystem : FishingSystem
{
    protected IAudioService Audio => Get<IAudioService>();
    protected IAudioAssetsReferenceService Sounds => Get<IAudioAssetsReferenceService>();
}

sealed class TriggerFishingModeSoundSystem : FishingSoundSystem
{
    protected override void OnCreated() => Require<TidewoodFlagFishingTag>();

    protected override void OnStarted() => Audio.Play(Sounds.FishingModeEnteredRef);

    protected override void OnStopped() => Audio.Play(Sounds.ExitingFishingModeRef);
}

sealed class TriggerCastingModeSoundSystem : FishingSoundSystem
{
    /// <summary>
    /// Id of the running casting sound, set in OnStarted and needed in OnStopped. The sounds for
    /// entering and leaving are played without keeping theirs.
    /// </summary>
    int playId;

    protected override void OnCreated() => Require<TidewoodFlagCastingTag>();

    protected override void OnStarted()
    {
        Audio.Play(Sounds.CastingModeEnteredRef);
        playId = Audio.Play(Sounds.CastingModeRef);
    }

    protected override void OnStopped()
    {
        Audio.Play(Sounds.ExitingCastingModeRef);
        Audio.Stop(playId);
    }
}

sealed class TriggerReelingModeSoundSystem : FishingSoundSystem
{
    int playId;

    protected override void OnCreated() => Require<TidewoodFlagReelingTag>();

    protected override void OnStarted() => playId = Audio.Play(Sounds.ReelingRef);

    protected override void OnStopped() => Audio.Stop(playId);
}

sealed class TriggerFishingRodSoundSystem : FishingSoundSystem
{
    /// <summary>
    /// Tied to the bobbers themselves, not to a mode: the line counts as cast while one exists.
    /// </summary>
    protected override void OnCreated() => Require(Bobbers);

    protected override void OnStarted() => Audio.Play(Sounds.CastingLineRef);

    protected override void OnStopped() => Audio.Play(Sounds.RetractingLineRef);
}

sealed class TriggerActiveBobberSoundSystem : FishingSoundSystem
{
    protected override void OnCreated() => Require(ActiveBobbers);

    protected override void OnStarted() => Audio.Play(Sounds.BobberActivatedRef);
}

/// <summary>The last nibble is silent: the bite follows it.</summary>
sealed class TriggerNibbleSoundSystem : FishingSoundSystem
{
    protected override void OnCreated() => Require(ActiveBobbers);

    protected override void Update(float delta)
    {
        // Without a new nibble the pattern doesn't match. If three are wanted, the nibbles with
        // done at 1 and 2 sound, and the one at 3 doesn't, as 3 < 3 is false.
        if (NewNibble() is var (done, wanted) && done < wanted) Audio.Play(Sounds.FishNibbleRef);
    }
}

sealed class TriggerBiteSoundSystem : FishingSoundSystem
{
    protected override void OnCreated() => Require(ActiveBobbers);

    protected override void Update(float delta)
    {
        if (HasAnyFishBitten) Audio.Play(Sounds.FishBiteRef);
    }
}

sealed class TriggerFleeingFishSoundSystem : FishingSoundSystem
{
    protected override void OnCreated() => Require(World.AnyFishingMode);

    protected override void Update(float delta)
    {
        // One sound for each fish that began to flee, at its own place; two in the same frame are
        // heard as two.
        foreach (var fish in World.With<FleeOrigin>().Changed<FleeOrigin>())
            Audio.Play(Sounds.FishFleeingRef, fish.Place);
    }
}
