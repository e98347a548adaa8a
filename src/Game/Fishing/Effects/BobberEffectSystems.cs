/*
 * Turns the state of the fishing line into what the bobber shows. One system hands nibbles, bites
 * and reeling to the bobber's animated view; the other spawns one-shot effects and switches the
 * spray. Both read that state from FishingSystem in Update and keep none of it themselves.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Game.Fishing.Casting;
using Kestrel.Tidewood.Game.Fishing.Fish;

namespace Kestrel.Tidewood.Game.Fishing.Effects;

sealed class HandleFishingBobberAnimatorStatesSystem : FishingSystem
{
    protected override void OnCreated() => Require<FishingBobberAnimatorComponent>();

    protected override void Update(float delta)
    {
        foreach (var bobber in World.With<FishingBobberAnimatorComponent>())
        {
            var view = bobber.Get<FishingBobberAnimatorComponent>().Value;
            // A nibble is a single call, whereas Show gets the current state again with each
            // update.
            if (NewNibble() is not null) view.Nibble();
            view.Show(DoesAnyFishBite, IsReeling);
        }
    }
}

/// <summary>A splash on landing, a ring for each nibble, a burst for the bite, spray in the fight.</summary>
sealed class HandleFishingBobberEffectsSystem : FishingSystem
{
    Query InWater => ActiveBobbers.With<FishingBobberEffectsContainer>();

    protected override void OnCreated() => Require(InWater);

    protected override void Update(float delta)
    {
        var hasLanded = InWater.HasChanged<BobberActiveTag>();
        foreach (var bobber in InWater)
        {
            var effects = bobber.Get<FishingBobberEffectsContainer>();
            effects.ReelingParticleSystem.SetEmitting(IsReeling);
            if (HasAnyFishBitten) Spawn(effects.BitingParticleSystem, bobber);
            // Landing makes a ring as well as the splash below; a nibble makes the ring alone.
            if (hasLanded || NewNibble() is not null) Spawn(effects.NibblingParticleSystem, bobber);
            if (hasLanded) Spawn(effects.SplashParticleSystem, bobber);
        }
    }

    void Spawn(string effect, Entity bobber) => VFXUtils.SpawnVfx(bobber.Place, effect, Get<IPoolingService>());
}
