/*
 * Turns a tap on a collectible into a puff of dust and a request to collect it, handling one
 * tapped entity per update.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Sparks;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Events.SpawnPoints;

sealed class SpawnSystemInteractByTapSystem : GameSystem
{
    Query Tapped => World.With<InteractableInput>().With<SpawnSystemInteractableItemTag>();

    protected override void OnCreated()
    {
        // Update takes the first match without checking, so it relies on this requirement.
        Require(Tapped);
        Require<TidewoodFlagNoneTag>();
    }

    protected override void Update(float delta)
    {
        var tapped = Tapped.First();
        var point = SpawnSystemPointEntityIdentifier.Of(tapped);
        Stage.Root.Add(ParticleBursts.Dust(tapped.Get<WorldPosition>().Value));
        // Runs on without holding up the update; the service ignores repeated taps on a point that
        // is being collected.
        Guard.InBackground(() => Get<ISpawnSystemDefinitionService>().CollectSpawnPointAsync(point));
    }
}
