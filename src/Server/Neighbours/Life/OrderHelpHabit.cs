using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Quests.OrderBoards;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>Simulated members fill the crates of real ones after some minutes, and ask for help in turn.</summary>
sealed class OrderHelpHabit(
    DesignData design, Players players, IClients clients, GuildRoster roster, MakeableGoods goods, NeighbourActs acts)
    : Feature, IGuildHabit
{
    const int HelpInterval = 3 * 60, AskInterval = 8 * 60, MostRequests = 3;

    /// <summary>For so long, a crate is left to a real friend who is there.</summary>
    const int Courtesy = 15 * 60;

    /// <summary>Of what they ask for and give, about one in so many comes with a word in the chat.</summary>
    const int TalksOnceIn = 2;

    public void Play(GuildRound round)
    {
        foreach (var member in round.RealMembers)
        {
            var hasFriend = round.RealMembers.Any(friend =>
                friend != member && clients.IsConnected(friend.Id) && !roster.IsInProbation(friend));
            var calls = Crates(member, PositionHelpRequested).Where(crate => !hasFriend || !crate.CanWait(round.Now));
            foreach (var crate in calls.Where(_ => round.Happens(HelpInterval)))
                Help(round, member, crate);
        }

        var askers = round.Neighbours.Where(each => round.Guild.Get<GuildOrderHelpState>().Askers.Contains(each.Id))
            .ToList();
        foreach (var asker in askers)
            Collect(round, asker);
        if (askers.Sum(each => Crates(players.Peek(each.Id)!, PositionHelpRequested).Count) < MostRequests
            && round.Happens(AskInterval))
            Ask(round);
    }

    void Help(GuildRound round, Player owner, Crate crate)
    {
        if (round.Somebody() is not { } helper || crate.Goods is not { } wanted)
            return;
        acts.Supply(helper, wanted);
        var isDone = acts.Do(helper, new HelpFulfillOrderRequest
        {
            PlayerId = owner.Id, BalancingId = crate.Board, OrderId = crate.Order, PositionId = crate.Position,
        });
        if (isDone && round.Random.Next(TalksOnceIn) == 0)
            acts.Say(helper, round.Guild, ChatOccasion.GaveHelp, owner.Profile.Name);
    }

    void Collect(GuildRound round, Neighbour asker)
    {
        var filled = Crates(players.Peek(asker.Id)!, PositionHelpProvided);
        foreach (var crate in filled)
            acts.Do(asker, crate.HelpRequest());
        if (filled is [var first, ..] && players.Peek(first.Helper) is { } helper)
            acts.Say(asker, round.Guild, ChatOccasion.GotHelp, helper.Profile.Name);
    }

    /// <summary>Only on boards that a real member knows, and for goods that one can make.</summary>
    void Ask(GuildRound round)
    {
        var known = design.OrderboardSlots
            .Where(board => round.RealMembers.Any(member => TakesHelp(board, member.Profile.Level))).ToList();
        if (round.Somebody(each => known.Any(board => TakesHelp(board, players.Peek(each.Id)!.Profile.Level)))
            is not { } asker)
            return;
        var makeable = round.RealMembers.SelectMany(member => goods.Of(member), (_, good) => good.Item).ToHashSet();
        var isAsked = Crates(players[asker.Id], PositionOpen)
            .Where(crate => known.Any(board => board.Id.Value == crate.Board))
            .Where(crate => crate.Goods is { } wanted && makeable.Contains(wanted.Item))
            .Any(crate => acts.Do(asker, crate.HelpRequest()));
        if (isAsked && round.Random.Next(TalksOnceIn) == 0)
            acts.Say(asker, round.Guild, ChatOccasion.AskingHelp);
    }

    bool TakesHelp(OrderboardSlotType board, int level) =>
        board.PaymentType.Contains(OrderPaymentType.Help) && board.FeatureUnlockId is { } feature
        && design.FeaturesAt(level).Contains(feature);

    /// <summary>Copies, since each command that is refused takes the documents away.</summary>
    List<Crate> Crates(Player player, OrderPositionStateType state) =>
    [
        .. from board in player.Get<OrdersState>().Boards
           where design.OrderboardSlots.Find(board.Type)?.PaymentType.Contains(OrderPaymentType.Help) == true
           from order in board.Orders
           from position in order.Positions
           where position.State == state
           select new Crate(
               board.Type.Value, order.Id, position.Id, position.Requirement, position.Helper, position.HelpTime,
               board.EndTime),
    ];

    /// <param name="Departure">0 if it stays.</param>
    sealed record Crate(
        int Board, int Order, int Position, ItemTransaction? Goods, long Helper, int HelpTime, int Departure)
    {
        /// <summary>Not beyond the courtesy, nor when the ship may leave without it.</summary>
        public bool CanWait(int now) => now < HelpTime + Courtesy && (Departure == 0 || now < Departure - Courtesy);

        /// <summary>It asks for help with an open crate, and closes one that was filled.</summary>
        public FulfillOrderRequest HelpRequest() => new()
        {
            BalancingId = Board, OrderId = Order, PositionId = Position, PaymentTypeId = (int)OrderPaymentType.Help,
        };
    }
}
