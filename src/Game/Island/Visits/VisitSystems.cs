/*
 * Adapts the world of the islands to a visit. One system builds locks over the host's closed
 * islands after an event has told it that the unlocked features changed, and another makes places
 * that only work at home ignore the pointer until the visit ends. Two more answer taps, by
 * selecting the host's objects or by opening the profile of the host's guild. What is known of the
 * host comes from IVisitOtherPlayerService, and OtherPlayerOwnedTag marks what belongs to the
 * visit.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Locks;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Visits;

/// <summary>Puts a lock over each island that the visited player hasn't opened.</summary>
sealed class HandleOtherPlayerUnlockedIslandsSystem : GameSystem
{
    const float LockHeight = 14;

    /// <summary>
    /// Several events before the next Update lead to a single rebuild, and one that comes while the
    /// system rests is kept until it runs.
    /// </summary>
    bool shouldUpdate;

    protected override void OnCreated()
    {
        Require<TidewoodFlagVisitingTag>();
        Stage.Events.AddListener<OtherPlayerUnlockedFeaturesUpdatedEvent>(_ => shouldUpdate = true);
    }

    protected override void Update(float delta)
    {
        if (!shouldUpdate) return;
        shouldUpdate = false;
        // All locks are built anew below, so the old ones go first, or they would pile up. The
        // second tag spares locks that aren't part of the visit.
        foreach (var opened in World.With<IslandLocked>().With<OtherPlayerOwnedTag>()) opened.Destroy();
        var design = Get<IBalancingDataService>().Current;
        if (design.BuildingGrounds.Count == 0)
            Log.Error<HandleOtherPlayerUnlockedIslandsSystem>("Could not get any building ground balancing assets!");
        // A lock needs a known unlock feature whose LockedVfx isn't empty; other closed grounds
        // stay without one. OtherPlayerOwnedTag lets the visit service remove the lock when the
        // islands go.
        foreach (var ground in design.BuildingGrounds)
            if (design.FeatureUnlocks.Find(ground.UnlockFeatureId) is { LockedVfx: not "" } feature
                && !IsUnlocked(ground, feature))
                World.Create()
                    .Set(new IslandLocked { FeatureId = feature.Id })
                    .Set(new ViewAssetReference(feature.LockedVfx))
                    .Set(new WorldPosition(ground.Layout.GetCenterPosition() + LockHeight * Vector3.UnitY))
                    .Set(new WorldScale()).Set<OtherPlayerOwnedTag>().Set<IgnoreInteractionTag>();
    }

    /// <summary>
    /// All three conditions must hold. A guild-owned ground whose feature is in the host's list
    /// still gets its lock if the host has no guild param.
    /// </summary>
    bool IsUnlocked(BuildingGroundType ground, FeatureUnlockType feature)
    {
        var visit = Get<IVisitOtherPlayerService>();
        return visit.UnlockedFeatureIds.Contains(feature.Id.Value)
            && (ground.RelatedEventId is null || Get<IMysteryIslandService>().IsIslandUnlocked(ground.Id))
            && (!ground.IsGuildOwned || visit.OtherPlayerGuildParam is not null);
    }
}

/// <summary>On what stands on every island, but does nothing on a visit: the pointer goes through it then.</summary>
public readonly record struct OnlyAtHomeTag;

sealed class OnlyAtHomeSystem : GameSystem
{
    protected override void OnCreated() => Require<TidewoodFlagVisitingTag>();

    /// <summary>
    /// Runs when a visit begins, because the requirement in OnCreated ties the system to the
    /// visiting tag; OnStopped takes the tag off again.
    /// </summary>
    protected override void OnStarted()
    {
        foreach (var place in World.With<OnlyAtHomeTag>()) place.Set<IgnoreInteractionTag>();
    }

    protected override void OnStopped()
    {
        foreach (var place in World.With<OnlyAtHomeTag>()) place.Remove<IgnoreInteractionTag>();
    }
}

/// <summary>On a visit, a tap only selects. Nothing is opened or taken.</summary>
[RunsIn(SystemGroup.Reaction)]
sealed class SelectOtherPlayerObjectsByTapSystem : SelectByTapSystem
{
    protected override bool IsActive => Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Visiting);

    /// <summary>
    /// Only the host's objects count, so a tap on anything without that tag selects nothing here.
    /// </summary>
    protected override Entity? Tapped =>
        World.With<InteractableInput>().With<OtherPlayerOwnedTag>().Without<IgnoreSelectionByTapTag>().First;
}

/// <summary>On a visit, the lighthouse of Beacon Rock opens the profile of the host's guild.</summary>
sealed class OtherPlayerGuildLighthouseTapSystem : GameSystem
{
    /// <summary>
    /// Drops further taps while the profile is still being opened.
    /// </summary>
    readonly BackgroundTask opening = new();

    protected override void OnCreated() => Require(World.With<InteractableInput>().With<GuildLighthouseTag>());

    protected override void Update(float delta)
    {
        // Without a guild param there is no profile to open, and the tap has no effect here.
        if (Get<IVisitOtherPlayerService>().OtherPlayerGuildParam is { } host)
            opening.StartUnlessRunning(() => Get<IGuildService>().OpenGuildProfileAsync(host.GuildId));
    }
}
