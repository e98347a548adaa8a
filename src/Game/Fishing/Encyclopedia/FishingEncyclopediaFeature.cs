/*
 * Registers the encyclopedia's service, passes it the records from the loaded game state, and
 * names scenes that show the dialog closed or already open at a given page.
 */
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>A book about every kind of fish, which fills as the player catches them.</summary>
sealed class FishingEncyclopediaFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var encyclopedia = game.Service(new FishingEncyclopediaService());
        game.GameState(GameStateStep.FishingEncyclopedia, state =>
            encyclopedia.SetEncyclopediaData(state.FishingEncyclopedia));

        game.Scene("fishing/encyclopedia", () => new FishingEncyclopediaDialog());
        game.Scene("fishing/encyclopedia-main", () => OpenAt("goldenSprat", page: 0));
        game.Scene("fishing/encyclopedia-statistics", () => OpenAt("cod", page: 1));
        game.Scene("fishing/encyclopedia-locations", () => OpenAt("goldenSprat", page: 2));

        // Called from within the scene lambdas, so the fish is looked up when a scene is made and
        // not while the feature is being added.
        FishingEncyclopediaDialog OpenAt(string fish, int page) =>
            new() { OpensAt = (game.Options.Design.Fishables[fish].Id, page) };
    }
}
