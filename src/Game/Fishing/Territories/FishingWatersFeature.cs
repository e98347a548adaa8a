using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Fishing.Spawning;

namespace Kestrel.Tidewood.Game.Fishing.Territories;

/// <summary>The waters in which the player may fish, and the fish that the server puts there.</summary>
sealed class FishingWatersFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Models(SeaProps.AddTo);
        game.Service(new FishingTerritoryHandler());
        game.Service(new FishRestocker());
        game.System<FishingTerritorySpawner>();
        game.System<SpawnFishSystem>();
        game.System<FishExpirationSystem>();
        game.System<HandleExpiredFishSystem>();
        game.System<HandleFishVisibilitySystem>();
    }
}
