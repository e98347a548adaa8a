using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World;

namespace Kestrel.Tidewood.Game.Progression.Unlocks;

/// <summary>Hides the entity's view until a feature is unlocked. It can be switched off.</summary>
/// <param name="FeatureId">Which feature.</param>
/// <param name="EnabledWhenReadyToUnlock">Shows it as soon as the feature only waits for the player.</param>
public readonly record struct DisabledWhenFeatureIsLocked(
    Id<FeatureUnlockType> FeatureId, bool EnabledWhenReadyToUnlock = false);

/// <summary>Looks at all such entities after a feature changed, otherwise only at new and changed ones.</summary>
public sealed class DisabledWhenFeatureIsLockedSystem : GameSystem
{
    bool needsUpdate = true;

    /// <summary>Asks for a full pass in the next update.</summary>
    public void TriggerUpdate() => needsUpdate = true;

    protected override void OnCreated()
    {
        Require<DisabledWhenFeatureIsLocked>();
        Stage.Events.AddListener<FeatureUnlockChangedEvent>(_ => TriggerUpdate());
        Stage.Events.AddListener<UnlockedFeaturesUpdatedEvent>(_ => TriggerUpdate());
        Stage.Events.AddListener<FeatureCanBeUnlockedEvent>(_ => TriggerUpdate());
    }

    protected override void Update(float delta)
    {
        var all = World.With<DisabledWhenFeatureIsLocked>();
        foreach (var entity in needsUpdate ? all.GetEnumerator() : all.Changed<DisabledWhenFeatureIsLocked>())
        {
            var (feature, enabledWhenReady) = entity.Get<DisabledWhenFeatureIsLocked>();
            var features = Get<IFeatureUnlockService>();
            var isShown = features.IsFeatureUnlocked(feature)
                || (enabledWhenReady && features.CanFeatureBeUnlocked(feature));
            entity.Hide(HideReasons.FeatureLocked, !isShown);
        }
        needsUpdate = false;
    }
}
