using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Gathers from all features what a client shows: its own island, or one it visits.</summary>
sealed class GameStateFeature(Features features, Players players) : Feature
{
    [Command(CommandCode.PlayerGameState)]
    PlayerGameStateResponse Describe(Player player, PlayerGameStateRequest request)
    {
        var state = new PlayerGameStateResponse();
        foreach (var feature in features.All)
            feature.Describe(player, state);
        return state;
    }

    [Command(CommandCode.OtherPlayerGameState)]
    OtherPlayerGameStateResponse Show(Player player, OtherPlayerGameStateRequest request)
    {
        var other = players[request.PlayerId];
        var state = new OtherPlayerGameStateResponse { PlayerId = other.Id };
        foreach (var feature in features.All)
            feature.Show(other, state);
        return state;
    }
}
