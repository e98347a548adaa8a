using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Island.Sparks;

/// <summary>A handful of small things that fly apart, and are gone.</summary>
/// <param name="shapes">Each particle is one of them.</param>
public sealed class Burst(ParticleEffect effect, IReadOnlyList<Model> shapes) : SceneObject, IUpdated
{
    readonly List<ModelObject> pieces = [];
    Particles particles = null!;

    public void Update(float delta)
    {
        particles.Advance(delta);
        if (particles.Living.IsEmpty) Destroy();
        else Show();
    }

    protected override void OnStarted()
    {
        particles = new(effect, Stage.Tools.Find<Random>() ?? new(0));
        particles.Emit(effect.Burst, Vector3.Zero);
        for (var i = 0; i < effect.Burst; i++)
            pieces.Add(Add(new ModelObject { Model = shapes[i % shapes.Count], Still = false }));
        Show();
    }

    /// <summary>The oldest are gone first, so the last pieces stay with the living.</summary>
    void Show()
    {
        var living = particles.Living;
        var gone = pieces.Count - living.Length;
        for (var i = 0; i < pieces.Count; i++)
        {
            if (i < gone)
            {
                pieces[i].Active = false;
                continue;
            }
            ref readonly var particle = ref living[i - gone];
            pieces[i].Position = particle.Position;
            pieces[i].Rotation = Quaternion.CreateFromYawPitchRoll(particle.Rotation, particle.Rotation * 1.7f, 0);
            pieces[i].Scale = new(particle.Size);
        }
    }
}
