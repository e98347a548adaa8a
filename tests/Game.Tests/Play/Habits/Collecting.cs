using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Events.SpawnPoints;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Picks up what lies about: eggs, lanterns, flotsam.</summary>
sealed class Collecting : IHabit
{
    public bool Act(Islander player)
    {
        if (player.Get<Engine.Entities.World>().With<SpawnSystemInteractableItemTag>().First is not { } thing) return false;
        if (player.TryByHand("collect", () => TryTap(player, thing))) return true;
        player.Do(() => player.Get<ISpawnSystemDefinitionService>()
            .CollectSpawnPointAsync(SpawnSystemPointEntityIdentifier.Of(thing)));
        player.Hand.RunFor(1);
        return !thing.Exists;
    }

    static bool TryTap(Islander player, Entity thing)
    {
        player.Island.FlyToAndTap(thing);
        player.Hand.RunFor(1);
        return !thing.Exists;
    }
}
