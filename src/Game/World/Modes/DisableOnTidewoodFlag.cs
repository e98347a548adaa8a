using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.Modes;

/// <summary>The entity's own copy of the active modes, so that its systems can filter by their change.</summary>
public readonly record struct TidewoodFlagData(TidewoodFlag Value);

/// <summary>Hides the entity's view while any of these modes is on; inverted, while none of them is.</summary>
public readonly record struct DisableOnTidewoodFlag(TidewoodFlag FlagsWhenDisabled, bool Inverted = false);

/// <summary>Keeps the copies up to date, and gives one to each entity that hides by mode.</summary>
[RunsIn(SystemGroup.Input), RunsAfter<SyncManagedTidewoodGlobalsToEcsSystem>]
sealed class TidewoodFlagDataSyncSystem : GameSystem
{
    TidewoodFlagData broadcast;

    protected override void Update(float delta)
    {
        var active = new TidewoodFlagData(Get<ITidewoodGlobalsService>().ActiveFlags);
        foreach (var entity in World.With<DisableOnTidewoodFlag>().Without<TidewoodFlagData>()) entity.Set(active);
        if (active == broadcast) return;
        broadcast = active;
        foreach (var entity in World.Everything.With<TidewoodFlagData>()) entity.Set(active);
    }
}

[RunsIn(SystemGroup.Input), RunsAfter<TidewoodFlagDataSyncSystem>]
sealed class TidewoodFlagDisableSystem : GameSystem
{
    Query Hiding => World.With<DisableOnTidewoodFlag>().With<TidewoodFlagData>();

    protected override void OnCreated() => Require(Hiding);

    protected override void Update(float delta)
    {
        foreach (var entity in Hiding.Changed<DisableOnTidewoodFlag, TidewoodFlagData>())
        {
            var rule = entity.Get<DisableOnTidewoodFlag>();
            var isAnySet = entity.Get<TidewoodFlagData>().Value.IsAnySet(rule.FlagsWhenDisabled);
            entity.Hide(HideReasons.IslandFlag, isAnySet != rule.Inverted);
        }
    }
}
