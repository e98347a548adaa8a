/*
 * Waits for a FishReleasedEvent, counts up to EffectDelay in Update, then plays its one splash
 * near the ship.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Fishing.Effects;

/// <summary>A splash beside the ship, once the dialog of a released fish is out of the way.</summary>
sealed class ReleaseFishEffectsPlayerBehaviour : SceneObject, IUpdated
{
    const float EffectDelay = .3f, FromShip = 2;

    readonly WorldParticles splash = WaterEffects.CreateSplash();
    float? waited;

    public ReleaseFishEffectsPlayerBehaviour() => Add(splash);

    public void Update(float delta)
    {
        // Null means that nothing is due: adding to null stays null, and the check below then
        // returns.
        waited += delta;
        if (waited is not >= EffectDelay) return;

        // Cleared before the ship is looked up, so without a ship this splash is dropped, not
        // retried.
        waited = null;
        if (!Get<Engine.Entities.World>().FishingShip.TryGet<WorldPosition>(out var ship)) return;
        Position = ship.Value - Vector3.Normalize(Get<WorldCamera>().Forward with { Y = 0 }) * FromShip;
        splash.Emitter.Hide();
        splash.Emitter.Play();
    }

    protected override void OnEnabled() => Listen<FishReleasedEvent>(_ => waited = 0);
}
