/*
 * Offers the island's modes and the viewed island as conditions. Each constructor gives its base
 * class a test that reads ITidewoodGlobalsService anew on each call, and names through On the
 * event that the service sends when the tested value changes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Modes;

public enum FlagEquality { AllSet, AnySet, NotSet }

/// <summary>Whether all, any or none of some modes are on.</summary>
public sealed class TidewoodFlagCondition : EventCondition
{
    public TidewoodFlagCondition(Stage stage, FlagEquality when, TidewoodFlag flags)
        : base(stage.Events, () => Holds(stage.Tools.Get<ITidewoodGlobalsService>(), when, flags)) =>
        On<TidewoodFlagsChangedEvent>();

    /// <summary>
    /// With only Fishing on, AtSea passes AnySet but fails AllSet and NotSet. For None, AllSet and
    /// NotSet hold and AnySet doesn't.
    /// </summary>
    static bool Holds(ITidewoodGlobalsService modes, FlagEquality when, TidewoodFlag flags) => when switch
    {
        FlagEquality.AllSet => modes.AreAllSet(flags),
        FlagEquality.AnySet => modes.IsAnySet(flags),
        FlagEquality.NotSet => modes.ActiveFlags.IsNotSet(flags),
        _ => false,
    };
}

/// <summary>Whether the camera is over an island: a certain one, or any.</summary>
public sealed class IslandViewCondition : EventCondition
{
    /// <summary>
    /// A false expectedValue inverts the whole match: for island 5 it then holds over island 7 and
    /// also over open sea.
    /// </summary>
    public IslandViewCondition(Stage stage, Id<BuildingGroundType>? island = null, bool expectedValue = true)
        : base(stage.Events, () => Matches(stage.Tools.Get<ITidewoodGlobalsService>(), island) == expectedValue) =>
        On<IslandViewChangedEvent>();

    static bool Matches(ITidewoodGlobalsService modes, Id<BuildingGroundType>? island) =>
        modes.ActiveIslandViewId != 0 && (island is null || island.Value.Value == modes.ActiveIslandViewId);
}
