/*
 * Checks that a refreshed game state goes to its handlers by their GameStateStep, whatever the
 * order of registration, with the test class itself as the feature that registers them.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Tests.Network;

public sealed class PlayerGameStateTests : IFeature
{
    readonly List<string> told = [];

    void IFeature.AddTo(GameSetup game)
    {
        game.Service(new PlayerGameState(game));
        game.GameState(GameStateStep.Buildings, state => told.Add($"buildings of {state.PlayerName}"));
        game.GameState(GameStateStep.Player, _ => throw new InvalidOperationException("no player"));
        game.GameState(GameStateStep.Buffs, _ => told.Add("buffs"));
    }

    [Fact]
    public void Each_feature_gets_its_share_in_order_and_a_failure_ends_the_list()
    {
        using var game = new ScriptedGame(this);
        game.Server.Answer = _ => new PlayerGameStateResponse { PlayerName = "Ann" };
        var refresh = game.Get<IPlayerGameState>().RefreshAsync();
        Assert.Equal("no player", refresh.Exception?.InnerException?.Message);
        // Buildings was registered first but comes after Player, whose exception keeps it from
        // being told; Buffs had its turn before.
        Assert.Equal(["buffs"], told);
    }
}
