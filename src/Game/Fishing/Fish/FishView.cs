using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Fishing.Effects;
using Kestrel.Tidewood.Game.Fishing.Species;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

/// <summary>The particle effects of a fish's view.</summary>
readonly record struct FishParticleEffectsComponent(ParticleEmitter[] Value);

/// <summary>A shadow in the water, from which a bubble rises now and then.</summary>
sealed class FishView : SceneObject
{
    static readonly ParticleEffect Bubbles = new()
    {
        Loops = true, Duration = 10, Rate = .7f, Area = new(.4f, 0, .4f), Speed = .15f,
        Life = new(.7f, 1.2f), Size = new(.6f, 1), FadeIn = .5f, FadeOut = .15f,
    };

    public FishView(string shadow)
    {
        Add(new ModelObject { Key = shadow, Still = false });
        var bubbles = Add(new WorldParticles(Bubbles, WaterEffects.Drop));
        Add(new BiteTransformDataSetter(FishShadows.MouthOf(shadow)));
        Add(new ComponentRegister<FishParticleEffectsComponent>(new([bubbles.Emitter])));
    }

    sealed class BiteTransformDataSetter(float toMouth) : ASetEntityData
    {
        protected override void SetData(Entity entity) => entity.Set(new BitePositionOffset(toMouth));
    }
}

/// <summary>A fish's effects rest while it waits to respawn.</summary>
sealed class HandleFishParticleEffectsSystem : FishingSystem
{
    protected override void OnCreated() => Require<FishParticleEffectsComponent>();

    protected override void Update(float delta)
    {
        foreach (var fish in World.With<FishParticleEffectsComponent>())
            foreach (var effect in fish.Get<FishParticleEffectsComponent>().Value)
                effect.SetEmitting(!fish.Has<FishRespawnTimer>());
    }
}
