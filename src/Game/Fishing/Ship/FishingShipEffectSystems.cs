using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.World.Sounds;

namespace Kestrel.Tidewood.Game.Fishing.Ship;

sealed record FishingShipEffectsContainer(
    ParticleEmitter[] MovementParticleSystems, ParticleEmitter[] StandingParticleSystems);

sealed class FishingShipEffectsContainerDataSetter(ParticleEmitter[] moving, ParticleEmitter[] standing)
    : ASetEntityData
{
    protected override void SetData(Entity entity) => entity.Set(new FishingShipEffectsContainer(moving, standing));
}

/// <summary>A wake while the ship sails, ripples once it has stopped.</summary>
[RunsAfter<HandleFishingShipStateSystem>]
sealed class HandleFishingShipEffectsSystem : GameSystem
{
    protected override void OnCreated() => Require<FishingShipEffectsContainer>();

    protected override void Update(float delta)
    {
        foreach (var ship in World.With<FishingShipEffectsContainer>())
        {
            var (moving, standing) = ship.Get<FishingShipEffectsContainer>();
            var isMoving = ship.Has<FishingShipMovingTag>();
            if (moving is [var first, ..] && first.IsEmitting == isMoving) continue;
            foreach (var effect in isMoving ? standing : moving) effect.StopEmitting();
            foreach (var effect in isMoving ? moving : standing) effect.Play();
        }
    }
}

/// <summary>The motor: heard in all fishing modes, idling or at work.</summary>
[RunsAfter<HandleFishingShipStateSystem>]
sealed class TriggerFishingShipMovementSoundSystem : GameSystem
{
    bool? soundsMoving;
    int playId;

    protected override void OnCreated()
    {
        Require<FishingShipTag>();
        Require(World.AnyFishingMode);
    }

    protected override void Update(float delta)
    {
        var ship = World.FishingShip;
        var isMoving = ship.Has<FishingShipMovingTag>();
        if (isMoving == soundsMoving) return;
        soundsMoving = isMoving;
        var sounds = Get<IAudioAssetsReferenceService>();
        Get<IAudioService>().Stop(playId);
        playId = Get<IAudioService>().Play(
            isMoving ? sounds.FishingBoatMovingRef : sounds.FishingBoatStandingRef, ship.Place);
    }

    protected override void OnStopped()
    {
        Get<IAudioService>().Stop(playId);
        soundsMoving = null;
    }
}
