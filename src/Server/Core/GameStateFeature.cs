/*
 * Passes one response object through the features in their HookOrder, so a feature can build on
 * what those of lower rank have filled in.
 */
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Gathers from all features what a client shows: its own island, or one it visits.</summary>
sealed class GameStateFeature(Features features, Players players) : Feature
{
    [Command(CommandCode.PlayerGameState)]
    PlayerGameStateResponse GetOwn(Player player, PlayerGameStateRequest request)
    {
        var state = new PlayerGameStateResponse();
        foreach (var feature in features.All)
            feature.AddToGameState(player, state);
        return state;
    }

    [Command(CommandCode.OtherPlayerGameState)]
    OtherPlayerGameStateResponse GetVisited(Player player, OtherPlayerGameStateRequest request)
    {
        var other = players[request.PlayerId];
        // Needs a loop of its own: an early feature may read below what a later one only makes
        // ready here.
        foreach (var feature in features.All)
            feature.ReceiveVisitor(other);
        var state = new OtherPlayerGameStateResponse { PlayerId = other.Id };
        foreach (var feature in features.All)
        {
            feature.AddToVisitedState(other, state);
            // Owner first, visitor second: both are of type Player, so a swap would still compile.
            feature.AddForVisitor(other, player, state);
        }
        return state;
    }
}
