using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Ui.Behaviours;

/// <summary>Tints its object and all that is or comes into it, for as long as it is on.</summary>
public abstract class TintEffect : Component
{
    /// <summary>While it is on: the object's tint without any effect, and with all of them.</summary>
    (Tint Plain, Tint Tinted)? applied;

    protected abstract Tint Effect { get; }

    protected override void OnEnabled() => Apply(isOn: true);

    protected override void OnDisabled() => Apply(isOn: false);

    /// <summary>Effects may end in any order. A tint that other code has set meanwhile stays.</summary>
    void Apply(bool isOn)
    {
        var node = (UiNode)Object;
        var effects = node.Components.OfType<TintEffect>().Where(effect => effect.applied is not null).ToList();
        var plain = effects is [{ applied: { } last }, ..] && last.Tinted == node.Tint ? last.Plain : node.Tint;
        applied = null;
        if (isOn) effects.Add(this);
        else effects.Remove(this);
        node.Tint = effects.Aggregate(plain, (tint, effect) => tint.Over(effect.Effect));
        foreach (var effect in effects) effect.applied = (plain, node.Tint);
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
    readonly List<ParticleEmitter> stopped = [];
    readonly HashSet<AsyncSceneObjectLoader> followed = [];

    /// <summary>0 grey, 1 in full colour.</summary>
    public float Saturation { get; init; }

    protected override Tint Effect => Tint.None with { Greyness = 1 - Saturation };

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StopParticles(Object);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        foreach (var emitter in stopped) emitter.IsOn = true;
        foreach (var loader in followed) loader.ObjectLoaded -= StopParticles;
        stopped.Clear();
        followed.Clear();
    }

    /// <summary>Also in whatever the loaders below it spawn later.</summary>
    void StopParticles(SceneObject root)
    {
        stopped.RemoveAll(emitter => !emitter.Object.Exists);
        foreach (var emitter in root.All<ParticleEmitter>(inactiveToo: true).Where(emitter => emitter.IsOn))
        {
            emitter.IsOn = false;
            stopped.Add(emitter);
        }
        foreach (var loader in root.All<AsyncSceneObjectLoader>(inactiveToo: true))
            if (followed.Add(loader)) loader.ObjectLoaded += StopParticles;
    }
}
