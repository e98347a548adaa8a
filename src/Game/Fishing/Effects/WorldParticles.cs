using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Fishing.Effects;

/// <summary>Shows particles in the world, each as a small model.</summary>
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

    /// <summary>Whether they fade in and out, which costs more than growing and shrinking instead.</summary>
    public bool Fades { get; init; }

    public void Update(float delta)
    {
        var living = Emitter.Living;
        while (pieces.Count < living.Length) pieces.Add(inWorld.Add(CreatePiece()));
        for (var i = 0; i < pieces.Count; i++)
        {
            pieces[i].Active = i < living.Length;
            if (i < living.Length) Show(pieces[i], living[i]);
        }
    }

    /// <summary>Particles stay where they were emitted, so they don't hang below this object.</summary>
    protected override void OnCreated() => Stage.Root.Add(inWorld);

    protected override void OnDisabled()
    {
        foreach (var piece in pieces) piece.Active = false;
    }

    protected override void OnDestroyed() => inWorld.Destroy();

    ModelObject CreatePiece() =>
        new() { Key = model, Still = false, Components = Fades ? [new Engine.Drawing.Effects()] : [] };

    void Show(ModelObject piece, Particle particle)
    {
        var presence = particle.Color.Alpha / (float)byte.MaxValue;
        piece.Position = particle.Position;
        piece.Scale = new(Math.Max(.01f, particle.Size * (Fades ? 1 : presence)));
        if (Fades) ((Engine.Drawing.Effects)piece.Components[0]).Appearance = new() { Opacity = presence };
    }
}
