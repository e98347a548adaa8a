using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Progression.Unlocks;

public enum FeatureState
{
    Locked,

    /// <summary>Its requirements are met; the player only has to open it.</summary>
    Ready,

    Unlocked,
}

/// <summary>The parts of the game that open as the player grows.</summary>
public interface IFeatureUnlockService
{
    IValue<FeatureState> State(Id<FeatureUnlockType> feature);

    bool IsFeatureUnlocked(Id<FeatureUnlockType> feature) => State(feature).Current == FeatureState.Unlocked;

    /// <summary>Whether it is open now. Refusals are logged.</summary>
    Task<bool> UnlockFeatureAsync(Id<FeatureUnlockType> feature);
}
