using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

public sealed record OrderHelpInfoUpdatedEvent : IGameEvent;

/// <summary>The crates with which guild mates want help.</summary>
public interface IGuildHelpService
{
    /// <summary>In place of a board's id.</summary>
    const int AnyBoard = -1;

    /// <summary>All open requests of the guild, as they were last told; null before the first answer.</summary>
    IReadOnlyList<OrderHelpParam>? OrderHelpParams { get; }

    /// <summary>Those that the player could fulfil, and that came since they last saw the members.</summary>
    IValue<IReadOnlyList<OrderHelpParam>> NewRequests { get; }

    void SetOrderHelpParams(IReadOnlyList<OrderHelpParam> requests);

    void MarkRequestsAsSeen();

    /// <summary>Outsiders and newcomers ask nothing. A failure is only logged.</summary>
    Task RequestOrderHelpInfoAsync();

    /// <summary>Whether the player knows the board and the good; having enough of it doesn't matter.</summary>
    bool DoesOtherPlayerHaveFulfillableHelpRequests(long playerId, int orderBoardId);
}

sealed class GuildHelpService : GameService, IGuildHelpService
{
    readonly Value<IReadOnlyList<OrderHelpParam>> newRequests = new([]);
    HashSet<object> seen = [];

    /// <summary>What is no news any more; null until the first answer over a connection or in another guild.</summary>
    HashSet<object>? known;

    DefaultTimer? firstDeparture;

    public IReadOnlyList<OrderHelpParam>? OrderHelpParams { get; private set; }

    public IValue<IReadOnlyList<OrderHelpParam>> NewRequests => newRequests;

    bool IsNewcomer => Get<IGuildMemberManagement>().IsMemberInProbation(Get<IPlayerService>().PlayerId.Current);

    public void SetOrderHelpParams(IReadOnlyList<OrderHelpParam> requests)
    {
        var old = known;
        known = [.. requests.Select(IdOf)];
        OrderHelpParams = requests;
        seen.IntersectWith(requests.Select(IdOf));
        FindNewRequests();
        Events.SendEvent(new OrderHelpInfoUpdatedEvent());

        // Those that were waiting only have the badge.
        if (old is null) return;
        List<long> askers = [.. newRequests.Current.Where(request => !old.Contains(IdOf(request)))
            .Select(request => request.PlayerId).Distinct()];
        Guard.InBackground(() => AnnounceAsync(askers));
    }

    public void MarkRequestsAsSeen()
    {
        seen = [.. (OrderHelpParams ?? []).Select(IdOf)];
        newRequests.Current = [];
    }

    public async Task RequestOrderHelpInfoAsync()
    {
        if (!Get<IGuildService>().IsPlayerInGuild || IsNewcomer) return;
        try
        {
            await Get<INetworkService>().AskAcrossReconnectsAsync(new OrderHelpInfoRequest());
        }
        catch (Exception trouble) when (trouble is not OperationCanceledException)
        {
            Log.Exception("OrderBoardService", trouble);
        }
    }

    public bool DoesOtherPlayerHaveFulfillableHelpRequests(long playerId, int orderBoardId) =>
        OrderHelpParams is { } requests && requests.Any(request => request.PlayerId == playerId
            && (orderBoardId < 0 || request.BalancingId == orderBoardId) && IsFulfillable(request));

    protected override void Initialize()
    {
        Get<INetworkService>().IsConnected.Watch(_ => known = null);
        Events.AddListener<GuildLostEvent>(_ =>
        {
            OrderHelpParams = null;
            known = null;
            FindNewRequests();
        });
        Events.AddListener<GuildJoinedEvent>(_ => Guard.InBackground(RequestOrderHelpInfoAsync));
        Events.AddListener<PlayerProbationStatusUpdatedEvent>(_ => Guard.InBackground(RequestOrderHelpInfoAsync));
    }

    /// <summary>After a login only the player is known, and others may have joined since the last refresh.</summary>
    async Task AnnounceAsync(List<long> askers)
    {
        var members = Get<IGuildMemberManagement>();
        if (askers.Exists(asker => !members.TryGetMemberInfoById(asker, out _)))
            await Get<IGuildService>().GetGuildInfoAsync();
        foreach (var asker in askers)
            if (members.TryGetMemberInfoById(asker, out var member))
                Get<IInGameNotificationService>().ShowHelpRequestNotification(member);
    }

    /// <summary>Again when the first ship among them leaves.</summary>
    void FindNewRequests()
    {
        newRequests.Current = [.. (OrderHelpParams ?? [])
            .Where(request => !seen.Contains(IdOf(request)) && IsFulfillable(request))];
        Get<ITimerService>().SetTimer(
            firstDeparture ??= new(FindNewRequests, 0, "GuildHelpFirstDeparture"),
            newRequests.Current.Where(request => request.EndTime > 0).Min(request => (int?)request.EndTime));
    }

    static object IdOf(OrderHelpParam request) =>
        (request.PlayerId, request.BalancingId, request.OrderId, request.Position?.PositionId);

    bool IsFulfillable(OrderHelpParam request) =>
        (request.EndTime <= 0 || Get<ITimeService>().CurrentUtcTimestampInt < request.EndTime)
        && Design.OrderboardSlots.Find(new(request.BalancingId)) is { } board
        && request.Position?.Requirement is { } wanted
        && Design.Resources.Find(new(wanted.BalancingId)) is { } good
        && Get<IPlayerService>().PlayerLevel.Current >= good.UnlockLevel
        && (board.FeatureUnlockId is not { } feature || Get<IFeatureUnlockService>().IsFeatureUnlocked(feature));
}
