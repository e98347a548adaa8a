/*
 * Takes one spawned thing per call: a tap on the island first, a request to the service if that
 * fails. Both ways are judged by IsTaken, which looks at the entity itself.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Events.SpawnPoints;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Picks up what lies about: eggs, lanterns, flotsam.</summary>
sealed class Collecting : IHabit
{
    public bool Act(Islander player)
    {
        // Both components are required, since the second is what IsTaken checks and what
        // collecting removes.
        if (player.Get<Engine.Entities.World>().With<SpawnSystemInteractableItemTag>()
                .With<SpawnSystemDefinitionId>().First is not { } thing) return false;
        if (player.TryByHand("collect", () => TryTap(player, thing))) return true;
        // The check runs again here, because the thing may be gone by now although the tap was
        // judged a failure; then nothing is requested.
        player.Do(() => IsTaken(thing)
            ? Task.CompletedTask
            : player.Get<ISpawnSystemDefinitionService>()
                .CollectSpawnPointAsync(SpawnSystemPointEntityIdentifier.Of(thing)));
        player.Hand.RunFor(1);
        return IsTaken(thing);
    }

    /// <summary>What is left of it only flies away.</summary>
    static bool IsTaken(Entity thing) => !thing.Exists || !thing.Has<SpawnSystemDefinitionId>();

    /// <summary>
    /// Time passes before and after LookUp, so that the thing can change before IsTaken looks at
    /// it.
    /// </summary>
    static bool TryTap(Islander player, Entity thing)
    {
        player.Island.FlyToAndTap(thing);
        player.Hand.RunFor(1);
        player.LookUp(); // Several things in one are listed first.
        player.Hand.RunFor(1);
        return IsTaken(thing);
    }
}
