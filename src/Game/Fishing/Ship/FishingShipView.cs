using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Fishing.Crew;
using Kestrel.Tidewood.Game.Fishing.Effects;
using Kestrel.Tidewood.Game.Island;
using Kestrel.Tidewood.Game.World.OffScreen;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

/// <summary>The player's ship. It rocks at rest, lifts its bow under way, leans into turns and leaves a wake.</summary>
public sealed class FishingShipView : SceneObject, IUpdated
{
    /// <summary>Radians for each tile a second, and for each radian a second that it turns at that speed.</summary>
    const float BowLift = .014f, Heel = .012f;

    const float MostHeel = .2f, Settling = 5, AboveWater = .04f;

    static readonly ParticleEffect
        Wake = new()
        {
            Rate = 30, Loops = true, Area = new(.9f, 0, .9f), Speed = 0,
            Life = new(.9f, 1.4f), Size = new(.2f, .36f), FadeOut = .75f,
        },
        BowWave = Wake with { Rate = 20, Area = new(.3f, 0, .3f), Life = new(.4f, .7f), Size = new(.12f, .22f) },
        Lapping = Wake with { Rate = 4, Area = new(2.6f, 0, 2.6f), Size = new(.08f, .15f), FadeIn = .3f };

    readonly SceneObject hull = new() { Children = [new ModelObject { Key = FishingShipModels.Ship, Still = false }] };
    Vector3 lastPosition, lastHeading;
    float seconds, pitch, roll;

    public FishingShipView()
    {
        WorldParticles[] moving =
        [
            new(Wake, FishingShipModels.Fleck) { Position = new(0, AboveWater, -1.5f) },
            new(BowWave, FishingShipModels.Fleck) { Position = new(-.8f, AboveWater, .7f) },
            new(BowWave, FishingShipModels.Fleck) { Position = new(.8f, AboveWater, .7f) },
        ];
        var lapping = new WorldParticles(Lapping, FishingShipModels.Fleck) { Position = new(0, AboveWater, 0) };
        hull.Add(Deck).Add(new Fisherman());
        Children = [hull, lapping, .. moving];
        Components =
        [
            BoxCollider.Around(new(new(-1, 0, -1.7f), new(1, 1.7f, 1.9f)), IslandLayers.Interactable),
            new FishingShipEffectsContainerDataSetter([.. moving.Select(foam => foam.Emitter)], [lapping.Emitter]),
            new FishingIndicatorSpawnDefinition("fishing-rod", height: 2.6f),
            new OffScreenIndicatorRegisterer { Icon = "fishing-rod" },
        ];
    }

    /// <summary>Where the fisherman stands. It moves with the hull.</summary>
    public SceneObject Deck { get; } = new() { Position = new(0, FishingShipModels.DeckHeight, -.75f) };

    public void Update(float delta)
    {
        if (delta <= 0) return;
        var heading = Vector3.Transform(Vector3.UnitZ, Rotation);
        var speed = seconds == 0 ? 0 : Vector3.Distance(Position, lastPosition) / delta;
        var turning = Vector3.Cross(lastHeading, heading).Y / delta;
        lastPosition = Position;
        lastHeading = heading;
        seconds += delta;

        var share = 1 - MathF.Exp(-Settling * delta);
        pitch = float.Lerp(pitch, -Math.Min(MostHeel, speed * BowLift), share);
        roll = float.Lerp(roll, Math.Clamp(turning * speed * Heel, -MostHeel, MostHeel), share);
        hull.Position = new(0, .035f * MathF.Sin(seconds * 1.6f), 0);
        hull.Rotation = Quaternion.CreateFromYawPitchRoll(
            0, pitch + .015f * MathF.Sin(seconds * 1.1f), roll + .03f * MathF.Sin(seconds * 1.4f));
    }
}
