using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

public sealed record OrderHelpInfoUpdatedEvent : IGameEvent;

/// <summary>The crates with which guild mates want help.</summary>
public interface IGuildHelpService
{
    /// <summary>All open requests of the guild.</summary>
    void SetOrderHelpParams(IReadOnlyList<OrderHelpParam> requests);

    bool DoesOtherPlayerHaveFulfillableHelpRequests(long playerId, int orderBoardId);
}

sealed class GuildHelpService : GameService, IGuildHelpService
{
    IReadOnlyList<OrderHelpParam> open = [];

    public void SetOrderHelpParams(IReadOnlyList<OrderHelpParam> requests)
    {
        open = requests;
        Events.SendEvent(new OrderHelpInfoUpdatedEvent());
    }

    public bool DoesOtherPlayerHaveFulfillableHelpRequests(long playerId, int orderBoardId) => open.Any(request =>
        request.PlayerId == playerId && request.BalancingId == orderBoardId
        && new TimeWindow(0, request.EndTime).ContainsThroughEnd(Get<ITimeService>().CurrentUtcTimestampInt));
}
