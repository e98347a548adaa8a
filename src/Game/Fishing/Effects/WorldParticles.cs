using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Fishing.Effects;

/// <summary>Shows particles in the world, each as a small model. They shrink instead of fading.</summary>
public sealed class WorldParticles : SceneObject, IUpdated
{
    readonly List<ModelObject> pieces = [];
    readonly SceneObject inWorld = new() { Name = "particles" };
    readonly string model;

    public WorldParticles(ParticleEffect effect, string model)
    {
        this.model = model;
        Emitter = Add(new ParticleEmitter(effect));
    }

    public ParticleEmitter Emitter { get; }

    public void Update(float delta)
    {
        var living = Emitter.Living;
        while (pieces.Count < living.Length) pieces.Add(inWorld.Add(new ModelObject { Key = model, Still = false }));
        for (var i = 0; i < pieces.Count; i++)
        {
            pieces[i].Active = i < living.Length;
            if (i >= living.Length) continue;

            pieces[i].Position = living[i].Position;
            pieces[i].Scale = new(Math.Max(.01f, living[i].Size * living[i].Color.Alpha / byte.MaxValue));
        }
    }

    /// <summary>Particles stay where they were emitted, so they don't hang below this object.</summary>
    protected override void OnCreated() => Stage.Root.Add(inWorld);

    protected override void OnDisabled()
    {
        foreach (var piece in pieces) piece.Active = false;
    }

    protected override void OnDestroyed() => inWorld.Destroy();
}
