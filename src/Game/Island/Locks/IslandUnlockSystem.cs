/*
 * Answers taps on island locks. Each update goes through the tapped lock entities and either
 * starts a camera flight in FocusAsync or turns the tap down in Refuse, with a sound and a text. A
 * completed flight sends UnlockableIslandTappedEvent, and IslandUnlockHandler does the unlocking;
 * no lock is changed here.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Island.Locks;

/// <summary>Flies to a tapped lock that can be opened, and announces the arrival. Others say why not.</summary>
sealed class IslandUnlockSystem : GameSystem
{
    Query TappedLocks => World.With<InteractableInput>().With<IslandLocked>();

    protected override void OnCreated() => Require(TappedLocks);

    protected override void Update(float delta)
    {
        foreach (var entity in TappedLocks)
        {
            // The flight works on this copy and doesn't touch the entity again, which may be gone
            // when the camera arrives.
            var padlock = entity.Get<IslandLocked>();
            // ShouldInteract was stored on the lock earlier and can be true before the feature is
            // ready, so the services are asked as well.
            if (padlock.ShouldInteract && CanBeUnlockedNow(padlock)) Guard.InBackground(() => FocusAsync(padlock));
            else Refuse(padlock, entity.Get<InteractableInput>());
        }
    }

    /// <summary>A flight that another one takes over unlocks nothing.</summary>
    async Task FocusAsync(IslandLocked padlock)
    {
        var zoom = (float)Get<IGameSettingsService>().GameDesignGameplaySettings.IslandUnlockZoomTarget;
        var hasArrived = await Get<IGameCamera>().FocusAsync(padlock.ZoomTargetPosition, ZoomMode.ZoomInAndOut, zoom);
        // Asked a second time, because the state may have changed during the flight.
        if (hasArrived && CanBeUnlockedNow(padlock))
            Stage.Events.SendEvent(new UnlockableIslandTappedEvent(padlock.FeatureId, padlock.BuildingGroundId));
    }

    void Refuse(IslandLocked padlock, InteractableInput tap)
    {
        Get<IAudioService>().Play("blocked");
        var ground = Get<IBalancingDataService>().Current.BuildingGrounds[padlock.BuildingGroundId];
        Get<IFloatingTextService>().ShowText(tap.Point, IslandLabel.WhatOpens(Stage.Tools, ground));
    }

    /// <summary>
    /// A ground that isn't found counts as one without an event, so the feature decides.
    /// </summary>
    bool CanBeUnlockedNow(IslandLocked padlock) =>
        Get<IBalancingDataService>().Current.BuildingGrounds.Find(padlock.BuildingGroundId)?.RelatedEventId is null
            ? Get<IFeatureUnlockService>().CanFeatureBeUnlocked(padlock.FeatureId)
            : Get<IMysteryIslandService>().IsIslandUnlockable(padlock.BuildingGroundId);
}
