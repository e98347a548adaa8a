using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

/// <summary>Emits flecks of foam, which stay behind on the water.</summary>
sealed class Foam : SceneObject, IUpdated
{
    const float AboveWater = .035f;

    readonly List<ModelObject> flecks = [];
    readonly SceneObject water = new() { Name = "Foam" };
    readonly string model;

    public Foam(string model, ParticleEffect effect)
    {
        this.model = model;
        Emitter = Add(new ParticleEmitter(effect));
    }

    public ParticleEmitter Emitter { get; }

    public void Update(float delta)
    {
        var living = Emitter.Living;
        while (flecks.Count < living.Length) flecks.Add(water.Add(new ModelObject { Key = model, Still = false }));
        for (var i = 0; i < flecks.Count; i++)
        {
            flecks[i].Active = i < living.Length;
            if (!flecks[i].Active) continue;
            // Flecks are opaque, so they fade by shrinking.
            var size = living[i].Size * living[i].Color.Alpha / byte.MaxValue;
            flecks[i].Position = living[i].Position with { Y = WorldPosition.Y + AboveWater };
            flecks[i].Scale = new(size, 1, size);
        }
    }

    protected override void OnCreated() => Stage.Root.Add(water);

    protected override void OnEnabled() => water.Active = true;

    protected override void OnDisabled() => water.Active = false;

    protected override void OnDestroyed() => water.Destroy();
}
