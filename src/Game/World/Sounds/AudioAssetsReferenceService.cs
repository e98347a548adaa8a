/*
 * Gives shared sounds a fixed key per occasion, so that features name the occasion and the choice
 * of sound stays in one class. The interface lists the occasions and the class answers with
 * constants, so there is no state and no order of calls to keep. SoundscapeFeature registers the
 * instance.
 */
namespace Kestrel.Tidewood.Game.World.Sounds;

/// <summary>The sounds that several features share, by their keys.</summary>
public interface IAudioAssetsReferenceService
{
    string GenericClickRef { get; }
    string FinishedConstructionProductionRef { get; }
    string RevealConstructionRef { get; }
    string StartProductionRef { get; }
    string CollectProductionRef { get; }
    string FishingBoatStandingRef { get; }
    string FishingBoatMovingRef { get; }
    string CastingModeRef { get; }
    string CastingModeEnteredRef { get; }
    string FishingModeEnteredRef { get; }
    string ExitingCastingModeRef { get; }
    string ExitingFishingModeRef { get; }
    string CastingLineRef { get; }
    string BobberActivatedRef { get; }
    string RetractingLineRef { get; }
    string FishNibbleRef { get; }
    string FishBiteRef { get; }
    string FishFleeingRef { get; }
    string ReelingRef { get; }
}

sealed class AudioAssetsReferenceService : IAudioAssetsReferenceService
{
    public string GenericClickRef => "select";
    /// <summary>
    /// Has to equal the key that SoundscapeFeature gives its own settings: half volume, and
    /// distances from 12 to 60. With another key those settings would no longer apply to this
    /// sound.
    /// </summary>
    public string FinishedConstructionProductionRef => "finished";
    public string RevealConstructionRef => "success";
    /// <summary>
    /// Easily confused with "finished" above: this key belongs to the start of production, that one
    /// to its end.
    /// </summary>
    public string StartProductionRef => "complete";
    public string CollectProductionRef => "collect";
    public string FishingBoatStandingRef => "boat-standing";
    public string FishingBoatMovingRef => "boat-moving";
    public string CastingModeRef => "lapping";
    public string CastingModeEnteredRef => "open";
    public string FishingModeEnteredRef => "bell";
    public string ExitingCastingModeRef => "close";
    public string ExitingFishingModeRef => "back";
    public string CastingLineRef => "swish";
    public string BobberActivatedRef => "bobber";
    public string RetractingLineRef => "undo";
    public string FishNibbleRef => "nibble";
    public string FishBiteRef => "bite";
    public string FishFleeingRef => "flee";
    public string ReelingRef => "reel";
}
