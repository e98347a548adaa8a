/*
 * Lets members of a guild fill crates on each other's order boards. A crate's state carries the
 * process: Ask marks it as requested, Help has a mate pay for it and marks it as provided, and the
 * owner later collects it through OrderDeliveryFeature. The requests themselves live only on the
 * owners' boards; the guild keeps just the ids of those who asked, so that Requests knows whose
 * boards to search. After a change, Announce makes the other members ask for the list again.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Guilds.Membership;
using Kestrel.Tidewood.Server.Profile;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>Guild mates fill each other's crates.</summary>
sealed class OrderHelpFeature(
    DesignData design, Clock clock, Players players, GuildRoster roster, ActionCounterFeature counters,
    OrderBoardReader reader, OrderPayments payments, OrderLetters letters) : Feature
{
    /// <summary>Marks a crate as wanting help. Each order may ask once.</summary>
    public void Ask(Player player, OrderboardSlotType type, Order order, Position crate)
    {
        var guild = roster.RequireProven(player);
        // Any state besides open or fulfilled shows that help was already used.
        // PositionHelpFulfilled stays after collecting, so the order remains blocked until it is
        // replaced.
        if (order.Positions.Exists(position => position.State is not (PositionOpen or PositionFulfilled)))
            throw new Refused(StatusCode.OrderIsBlocked);
        if (design.PlayerActionCounters.Find(type.RequestOrderHelpActionCounterId) is { } counter)
            counters.CountAndPush(player, counter);

        crate.State = PositionHelpRequested;
        crate.HelpTime = clock.Now;
        var askers = guild.Get<GuildOrderHelpState>().Askers;
        // Clears out those who have left the guild or can no longer be found, which keeps the set
        // from growing with every former member.
        askers.RemoveWhere(id => players.Find(id)?.Profile.GuildId != guild.Id);
        askers.Add(player.Id);
        Announce(guild, player);
    }

    /// <summary>Requests that are still open move with the player.</summary>
    public override void OnFact(Player player, Fact fact)
    {
        if (roster.Of(player) is not { } guild) return;
        if (fact is GuildJoined && OpenRequests(player).Any()) guild.Get<GuildOrderHelpState>().Askers.Add(player.Id);
        if (fact is HelpNoLongerWanted) Announce(guild, player);
    }

    [Command(CommandCode.OrderHelpInfo)]
    OrderHelpInfoResponse List(Player player, OrderHelpInfoRequest request) => new()
    {
        OrderHelp = { Requests(player, roster.Require(player)) },
    };

    [Command(CommandCode.HelpFulfillOrder)]
    HelpFulfillOrderResponse Help(Player player, HelpFulfillOrderRequest request)
    {
        var guild = roster.RequireProven(player);
        var owner = players[request.PlayerId];
        // Helping oneself is refused, as is helping a player of another guild.
        if (owner == player || owner.Profile.GuildId != guild.Id) throw new Refused(StatusCode.InvalidPlayerId);
        // The board is looked up among the owner's, but the helper is the one who is charged and
        // rewarded below.
        var (board, type) = reader.Find(owner, request.BalancingId);
        var order = board.Order(request.OrderId);
        var crate = order.Position(request.PositionId);
        // When two mates go for the same crate, the second is refused here, as the first has
        // already moved it to PositionHelpProvided.
        if (crate.State != PositionHelpRequested) throw new Refused(StatusCode.InvalidData);

        var response = new HelpFulfillOrderResponse();
        if (design.PlayerActionCounters.Find(type.ProvideOrderHelpActionCounterId) is { } counter)
            response.ActionCounter = counters.Count(player, counter);
        payments.Charge(player, type, [crate], OrderPayments.KindOf(type, request.PaymentTypeId), request.MissingItem);
        payments.Reward(player, board, crate);
        // The crate at hand still counts as requested here, hence the separate comparison. The
        // test relies on the numeric order of the states, so changing their values would change
        // who earns the order's points.
        var isLast = order.Positions.All(other => other == crate || other.State >= PositionHelpFulfilled);
        if (isLast && order.Points > 0) player.Report(new OrderPointsEarned(order.Points));
        player.Inventory.Earn(type.ProvideHelpReward);
        player.Report(new OrderHelpGiven());

        // Set only after the payment, so if the charge throws, the crate stays open to other
        // helpers.
        crate.State = PositionHelpProvided;
        crate.Helper = player.Id;
        letters.SendHelpNotice(owner, player);
        owner.Push(new OrderHelpUpdateResponse
        {
            PlayerId = player.Id, BalancingId = request.BalancingId, OrderId = request.OrderId, PositionId = crate.Id,
        });
        // Tells the guild about the owner, not the helper, since it is the owner's list of
        // requests that has changed.
        Announce(guild, owner);
        response.OrderHelp.Add(Requests(player, guild));
        return response;
    }

    /// <summary>Whoever hears of a member asks anew who wants help.</summary>
    void Announce(Guild guild, Player owner) => roster.Push(
        guild, RoleNews.Of(guild, owner.Id, guild.Members.RoleOf(owner.Id)), except: owner.Id);

    /// <summary>
    /// Sorting the ids gives a steady order, which a set does not promise. Membership is checked
    /// again, because someone who has left stays in the set until the next Ask clears it.
    /// </summary>
    IEnumerable<OrderHelpParam> Requests(Player player, Guild guild) =>
        from mate in guild.Get<GuildOrderHelpState>().Askers.Order().Select(players.Find).OfType<Player>()
        where mate != player && mate.Profile.GuildId == guild.Id
        from asked in OpenRequests(mate)
        select new OrderHelpParam
        {
            PlayerId = mate.Id, GuildId = guild.Id, BalancingId = asked.Board.Type.Value, EndTime = asked.Board.EndTime,
            OrderId = asked.Order.Id, Position = reader.ToParam(mate, asked.Board, asked.Crate),
        };

    static IEnumerable<(Board Board, Order Order, Position Crate)> OpenRequests(Player player) =>
        from board in player.Get<OrdersState>().Boards
        from order in board.Orders
        from crate in order.Positions
        where crate.State == PositionHelpRequested
        select (board, order, crate);
}

/// <summary>
/// Being listed here does not mean that a request is open; OpenRequests decides that from the
/// boards.
/// </summary>
sealed class GuildOrderHelpState : IGuildState
{
    public static string Domain => "orderHelp";

    /// <summary>Members who have ever asked: only their boards are searched for requests.</summary>
    public HashSet<long> Askers { get; init; } = [];
}
