/*
 * Registers the service, the system that chooses requests, the one that places figures, and one
 * view per distinct model, since residents may share a model.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Quests.Npcs;

/// <summary>The residents: who they are, and where they stand.</summary>
sealed class NpcFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new NpcService());
        game.System<NpcActiveOccupationSystem>();
        game.System<NpcSpawnSystem>();
        foreach (var model in game.Options.Design.Npcs.Select(npc => npc.View).Distinct())
            game.View(model, () => new NpcView(model));
    }
}
