/*
 * Names the localization keys for the short messages of a cast; callers pass a key to the
 * localizer, not finished text.
 */
namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>The keys of the texts that float up during a cast.</summary>
public static class FishingTexts
{
    /// <summary>
    /// The value is what gets looked up, and it doesn't always follow the name:
    /// NotEnoughEnergyLocaKey yields "casting.noLure".
    /// </summary>
    public const string
        CastingNotFarEnoughLocaKey = "casting.notFarEnough",
        CastingTooFarLocaKey = "casting.tooFar",
        CastingInaccessibleLocaKey = "casting.inaccessible",
        NotEnoughEnergyLocaKey = "casting.noLure",
        FishFledLocaKey = "casting.fled",
        TooSlowLocaKey = "casting.tooSlow",
        FishStartledLocaKey = "casting.startled",
        PressNowLocaKey = "casting.pressNow",
        PressRepeatedlyLocaKey = "casting.pressRepeatedly",
        ReeledTooEarlyLocaKey = "casting.tooEarly",
        CatchRefusedLocaKey = "casting.refused";

    /// <summary>{0} is the level.</summary>
    public static readonly string LevelXRequiredLocaKey = "casting.levelRequired";
}
