using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;
using Kestrel.Tidewood.Game.World;
using Kestrel.Tidewood.Game.World.Modes;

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
        Require(World.With<TidewoodFlagFishingTag>().Or<TidewoodFlagCastingTag>().Or<TidewoodFlagReelingTag>());
    }

    protected override void Update(float delta)
    {
        if (World.With<FishingShipTag>().Only is not { } ship) return;
        var isMoving = ship.Has<FishingShipMovingTag>();
        if (isMoving == soundsMoving) return;
        soundsMoving = isMoving;
        var sounds = Get<IAudioAssetsReferenceService>();
        Get<IAudioService>().Stop(playId);
        playId = Get<IAudioService>().Play(
            isMoving ? sounds.FishingBoatMovingRef : sounds.FishingBoatStandingRef, ship.Get<WorldPosition>().Value);
    }

    protected override void OnStopped()
    {
        Get<IAudioService>().Stop(playId);
        soundsMoving = null;
    }
}
