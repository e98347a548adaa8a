using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.Modes;

/// <summary>Hides the entity's view while any of these modes is on; inverted, while none of them is.</summary>
public readonly record struct DisableOnTidewoodFlag(TidewoodFlag FlagsWhenDisabled, bool Inverted = false);

[RunsIn(SystemGroup.Input)]
sealed class TidewoodFlagDisableSystem : GameSystem
{
    TidewoodFlag? applied;

    protected override void OnCreated() => Require<DisableOnTidewoodFlag>();

    protected override void Update(float delta)
    {
        var modes = Get<ITidewoodGlobalsService>().ActiveFlags;
        var all = World.With<DisableOnTidewoodFlag>();
        foreach (var entity in applied == modes ? all.Changed<DisableOnTidewoodFlag>() : all.GetEnumerator())
        {
            var rule = entity.Get<DisableOnTidewoodFlag>();
            entity.Hide(HideReasons.IslandFlag, modes.IsAnySet(rule.FlagsWhenDisabled) != rule.Inverted);
        }
        applied = modes;
    }
}
