using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Progression.Unlocks;

public enum FeatureState
{
    Locked,

    /// <summary>Its requirements are met; it only has to be opened.</summary>
    Ready,

    Unlocked,
}

/// <summary>A feature that waits for the player to open it became ready, or stopped being ready.</summary>
public sealed record FeatureCanBeUnlockedEvent(Id<FeatureUnlockType> FeatureId, bool CanBeUnlocked) : IGameEvent;

/// <summary>The server has just unlocked a feature; all that came with it is applied.</summary>
public sealed record FeatureUnlockChangedEvent(Id<FeatureUnlockType> FeatureId, RequirementResult LockDetails)
    : IGameEvent;

/// <summary>A game state brought other unlocked features than were known.</summary>
public sealed record UnlockedFeaturesUpdatedEvent : IGameEvent;

/// <summary>
/// The parts of the game that open as the player grows. <see cref="FeatureUnlockType"/> has the ids that code asks for.
/// </summary>
public interface IFeatureUnlockService
{
    FeatureUnlockType EditModeFeatureUnlockAsset { get; }

    FeatureUnlockType GuildFeatureUnlockAsset { get; }

    FeatureUnlockType ShrineFeatureUnlockAsset { get; }

    FeatureUnlockType TropicalIslandFeatureUnlockAsset { get; }

    /// <summary>Floats up when the player moves a building too early; {0} is the level that allows it.</summary>
    string MoveBuildingLockedLocaKey => "unlock.moveLocked";

    IValue<FeatureState> State(Id<FeatureUnlockType> feature);

    bool IsFeatureUnlocked(Id<FeatureUnlockType> feature) => State(feature).Current == FeatureState.Unlocked;

    /// <param name="feature">Which one.</param>
    /// <param name="lockDetails">What the player still lacks for it; nothing once it is ready or unlocked.</param>
    bool IsFeatureUnlocked(Id<FeatureUnlockType> feature, out RequirementResult lockDetails);

    /// <summary>Whether it only waits for the player to open it.</summary>
    bool CanFeatureBeUnlocked(Id<FeatureUnlockType> feature);

    /// <summary>Whether it is open now. Failures are logged.</summary>
    Task<bool> UnlockFeatureAsync(Id<FeatureUnlockType> feature);

    IValue<bool> FeatureUnlockedCondition(Id<FeatureUnlockType> feature, bool shouldCheckForLocked = false) =>
        State(feature).Select(state => (state == FeatureState.Unlocked) != shouldCheckForLocked);

    IValue<bool> FeatureCanBeUnlockedCondition(Id<FeatureUnlockType> feature) =>
        State(feature).Select(_ => CanFeatureBeUnlocked(feature));
}
