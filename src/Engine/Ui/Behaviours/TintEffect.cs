using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Behaviours;

/// <summary>Tints its object and all that is or comes into it, for as long as it is on.</summary>
public abstract class TintEffect : Component
{
    Tint before, applied;

    protected abstract Tint Effect { get; }

    UiNode Node => (UiNode)Object;

    protected override void OnEnabled()
    {
        before = Node.Tint;
        Node.Tint = applied = before.Over(Effect);
    }

    /// <summary>A tint that somebody else has set meanwhile stays.</summary>
    protected override void OnDisabled()
    {
        if (Node.Tint == applied) Node.Tint = before;
    }
}

/// <summary>A warm glow on what the player should look at.</summary>
public sealed class Highlight : TintEffect
{
    protected override Tint Effect => new(Palette.Glow, Flash: .35f);
}

/// <summary>Takes the colour out of what is locked or can't be had, and stops its particles.</summary>
public sealed class Saturate : TintEffect
{
    ParticleEmitter[] stopped = [];

    /// <summary>0 grey, 1 in full colour.</summary>
    public float Saturation { get; init; }

    protected override Tint Effect => Tint.None with { Greyness = 1 - Saturation };

    protected override void OnEnabled()
    {
        base.OnEnabled();
        stopped = [.. Object.All<ParticleEmitter>(inactiveToo: true).Where(emitter => emitter.IsOn)];
        foreach (var emitter in stopped) emitter.IsOn = false;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var emitter in stopped) emitter.IsOn = true;
    }
}
