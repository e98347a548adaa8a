using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Events;

/// <summary>No event runs yet.</summary>
sealed class EventFeature(Clock clock) : Feature
{
    const int AskAgain = 24 * 3600;

    /// <summary>The leagues of guilds, players and cruise ships.</summary>
    static readonly int[] Leagues = [1, 2, 33];

    /// <summary>Whether content of that event is available. Content without an event always is.</summary>
    public bool IsRunning(Id<EventType>? type) => type is null;

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.League.Add(Leagues.Select(league => new LeagueParam { BalancingId = league, Level = 1 }));

    [Command(CommandCode.EventState)]
    EventStateResponse List(Player player, EventStateRequest request) => new() { UpdateTime = clock.Now + AskAgain };
}
