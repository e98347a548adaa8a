/*
 * Copies the modes and the viewed island from the service onto one entity, where systems can query
 * them as components. The system creates the entity once, then compares its stored values with the
 * service in each update and writes only what differs. The tags are derived from the flags and
 * change only together with them.
 */
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.Modes;

/// <summary>
/// On the one entity that mirrors <see cref="ITidewoodGlobalsService"/>. It has a tag for each active mode but the
/// boatyard, so a system that belongs to a mode sleeps outside it: <c>Require&lt;TidewoodFlagFishingTag&gt;()</c>.
/// </summary>
public readonly record struct TidewoodGlobalsTag;

public readonly record struct ActiveTidewoodFlags(TidewoodFlag Value);

public readonly record struct IslandViewId(int Value);

public readonly record struct TidewoodFlagNoneTag;

public readonly record struct TidewoodFlagPlacementModeTag;

public readonly record struct TidewoodFlagEditModeTag;

public readonly record struct TidewoodBuildingSelectedModeTag;

public readonly record struct TidewoodFlagSeamlessZoomTag;

public readonly record struct TidewoodFlagVisitingTag;

public readonly record struct TidewoodFlagFishingTag;

public readonly record struct TidewoodFlagReelingTag;

public readonly record struct TidewoodFlagCastingTag;

[RunsIn(SystemGroup.Input)]
sealed class SyncManagedTidewoodGlobalsToEcsSystem : GameSystem
{
    Entity globals;

    /// <summary>
    /// Starts in the state of no modes and island 0. The None tag must be set here, because Update
    /// returns early while the flags still equal the stored ones.
    /// </summary>
    protected override void OnCreated() => globals = World.Create()
        .Set<TidewoodGlobalsTag>().Set<IslandViewId>().Set<ActiveTidewoodFlags>().Set<TidewoodFlagNoneTag>();

    protected override void Update(float delta)
    {
        var service = Get<ITidewoodGlobalsService>();
        // Checked before the flags, whose early return would otherwise skip a change of island.
        if (globals.Get<IslandViewId>().Value != service.ActiveIslandViewId)
            globals.Set(new IslandViewId(service.ActiveIslandViewId));

        var flags = service.ActiveFlags;
        if (globals.Get<ActiveTidewoodFlags>().Value == flags) return;
        globals.Set(new ActiveTidewoodFlags(flags));
        // Boatyard has no tag but still counts here: with it alone on, this tag goes and no other
        // takes its place.
        SetTag<TidewoodFlagNoneTag>(flags == TidewoodFlag.None);
        SetTag<TidewoodFlagPlacementModeTag>(flags.IsAnySet(TidewoodFlag.PlacementMode));
        SetTag<TidewoodFlagEditModeTag>(flags.IsAnySet(TidewoodFlag.EditMode));
        SetTag<TidewoodBuildingSelectedModeTag>(flags.IsAnySet(TidewoodFlag.BuildingSelectedMode));
        SetTag<TidewoodFlagSeamlessZoomTag>(flags.IsAnySet(TidewoodFlag.SeamlessZoomMode));
        SetTag<TidewoodFlagVisitingTag>(flags.IsAnySet(TidewoodFlag.Visiting));
        SetTag<TidewoodFlagFishingTag>(flags.IsAnySet(TidewoodFlag.Fishing));
        SetTag<TidewoodFlagReelingTag>(flags.IsAnySet(TidewoodFlag.Reeling));
        SetTag<TidewoodFlagCastingTag>(flags.IsAnySet(TidewoodFlag.Casting));
    }

    /// <summary>
    /// Adds a tag only where it is missing: from Fishing to Fishing and Reeling, just the reeling
    /// tag is set. Removal has no such check, so it also runs for tags that are absent.
    /// </summary>
    void SetTag<TTag>(bool isPresent) where TTag : struct
    {
        if (!isPresent) globals.Remove<TTag>();
        else if (!globals.Has<TTag>()) globals.Set<TTag>();
    }
}
