/*
 * Registers the store of given names, refills it from the game state, and adds a scene for either
 * name dialog; the island one takes the design's first building ground.
 */
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Progression.Names;

/// <summary>The names that the player gives.</summary>
sealed class NamesFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var renamables = game.Service(new RenamableObjectService());
        game.GameState(GameStateStep.Renamables, state => renamables.SetRenamables(state.Renamable));
        game.Scene("names/player", () => new ChangePlayerNameDialog());
        game.Scene("names/island", () => new ChangeIslandNameDialog(game.Options.Design.BuildingGrounds[0].Id));
    }
}
