using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>
/// Keeps a lock over one island for as long as it is closed, and opens the island when the lock is tapped. The island
/// of an event is unlocked by that event; then this only plays the animation. The lock stands where this object does.
/// </summary>
public sealed class IslandUnlockHandler(FeatureUnlockType feature, BuildingGroundType ground) : SceneObject
{
    /// <summary>Where a lock stands: from its island's middle towards the camera.</summary>
    public static readonly Vector3 LockOffset = new(5, 0, 6);

    static readonly InputAction[] CameraInput =
    [
        IslandInput.MoveCameraByTouch, IslandInput.PinchZooming, IslandInput.BuildingLongTap, IslandInput.MoveCamera,
        IslandInput.Scroll, IslandInput.SelectGridObject,
    ];

    IslandLockEntitySpawner spawner = null!;
    bool isUnlocking;

    /// <summary>Must hold, too, before the lock may be used or removed.</summary>
    public IValue<bool>? AdditionalConditionsToCheck { get; init; }

    /// <summary>Whether taps count before the feature is ready.</summary>
    public bool ShouldBeInteractable { get; init; }

    /// <summary>Where the camera flies, counted from the lock.</summary>
    public Vector3 ZoomTargetOffset { get; init; }

    bool HasEvent => ground.RelatedEventId is not null;

    bool IsUnlocked => HasEvent
        ? Get<IMysteryIslandService>().IsIslandUnlocked(ground.Id)
        : Get<IFeatureUnlockService>().IsFeatureUnlocked(feature.Id);

    bool ConditionsHold => AdditionalConditionsToCheck?.Current ?? true;

    /// <summary>Call after moving this object.</summary>
    public void UpdateIslandLockedEntityPosition() =>
        spawner.UpdatePositionAndTarget(feature.Id, WorldPosition, WorldPosition + ZoomTargetOffset);

    protected override void OnEnabled()
    {
        spawner = new(Get<Engine.Entities.World>());
        if (HasEvent) Listen<MysteryIslandUnlockedEvent>(unlocked => Unlock(unlocked.BuildingGroundId == ground.Id));
        else Listen<UnlockableIslandTappedEvent>(tapped => Unlock(tapped.FeatureId == feature.Id));
        Listen<FeatureUnlockChangedEvent>(change =>
        {
            // An event unlocks the feature first and announces the island then: the lock waits for the animation.
            if (change.FeatureId == feature.Id && !HasEvent) Refresh();
        });
        Listen<UnlockedFeaturesUpdatedEvent>(_ => Refresh());
        Listen<FeatureCanBeUnlockedEvent>(change =>
        {
            if (change.FeatureId == feature.Id)
                spawner.UpdateInteractability(feature.Id, change.CanBeUnlocked || ShouldBeInteractable);
        });
        if (AdditionalConditionsToCheck is { } conditions) Watch(conditions, _ => Refresh());
        else Refresh();
    }

    protected override void OnDisabled() => spawner.RemoveIslandLockedEntity(feature.Id);

    void Refresh()
    {
        if (isUnlocking) return;
        if (IsUnlocked && ConditionsHold) spawner.RemoveIslandLockedEntity(feature.Id);
        else CreateLockedVfx();
    }

    void CreateLockedVfx()
    {
        if (feature.LockedVfx == "") return;
        var shouldInteract = ShouldBeInteractable || Get<IFeatureUnlockService>().CanFeatureBeUnlocked(feature.Id);
        spawner.CreateOrUpdateIslandLockEntity(
            feature.Id, ground.Id, WorldPosition, WorldPosition + ZoomTargetOffset, feature.LockedVfx, shouldInteract);
    }

    void Unlock(bool isMeant)
    {
        if (isMeant && ConditionsHold && !isUnlocking) InBackground(UnlockAsync);
    }

    /// <summary>The animation plays only once the server has agreed; else the lock stays for another try.</summary>
    async Task UnlockAsync()
    {
        var input = Get<IInputService>();
        isUnlocking = true;
        foreach (var action in CameraInput) input.BlockAction(action, typeof(IslandUnlockHandler));
        try
        {
            if (!HasEvent && !await Get<IFeatureUnlockService>().UnlockFeatureAsync(feature.Id))
            {
                var place = Get<WorldCamera>().ToWindow(WorldPosition).Point;
                Get<IFloatingTextService>().ShowText(place, LocalizerParams.CreateText("refusals.other"));
                return;
            }
            spawner.RemoveIslandLockedEntity(feature.Id);
            if (feature.UnlockAnimation != "") await PlayAnimationAsync();
        }
        finally
        {
            foreach (var action in CameraInput) input.UnblockAction(action, typeof(IslandUnlockHandler));
            isUnlocking = false;
            if (IsEnabled) Refresh();
        }
    }

    async Task PlayAnimationAsync()
    {
        var animation = Add((IslandUnlockAnimation)Get<Templates>().Create(feature.UnlockAnimation));
        try
        {
            await animation.ShowAsync(ground);
        }
        finally
        {
            animation.Destroy();
        }
    }
}
