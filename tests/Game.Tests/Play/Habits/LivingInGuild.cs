/*
 * Takes part in the life of a guild once per visit. Act first asks for help with orders and pays
 * for guild buildings, unless the player is on probation, and then may call on another member.
 * Requests lists what the others need; it feeds Wants, which names goods for a quest, and
 * CallOnSomebody, which looks for a host to help. During a call, TryHelp goes through the host's
 * order boards and fills a crate by hand where it can.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests.OrderBoards;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Lets the others of the guild help, shares its riches, and calls on one of them now and then.</summary>
sealed class LivingInGuild(Curiosity curiosity) : IHabit
{
    /// <summary>Coins that it keeps for the days to come.</summary>
    const int Plenty = 100_000;

    int visit;

    public bool Act(Islander player)
    {
        var guild = player.Get<IGuildService>();
        if (visit == player.Visits || !guild.IsPlayerInGuild) return false;
        if (!player.Get<IGuildMemberManagement>().IsMemberInProbation(player.Get<IPlayerService>().PlayerId.Current))
        {
            AskForHelp(player);
            GiveFromPlenty(player);
        }
        // Calls on visits 4, 8, 12 and so on, and on others while a quest asks for help given.
        // Probation doesn't prevent it.
        if (player.Visits % 4 == 0 || IsAskedToHelp(player)) CallOnSomebody(player, guild);
        // Set at the end, so a visit counts as done after the steps above have run through.
        visit = player.Visits;
        return true;
    }

    /// <summary>What the others lack, if a quest asks for that.</summary>
    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        IsAskedToHelp(player) ? Requests(player).Take(3).Select(request => request.Good) : [];

    /// <summary>
    /// Pairs each mate's id with the good it needs, without the player's own requests and without
    /// goods that are no known resource or are unlocked at a higher level. No list of requests
    /// counts as an empty one. The query runs anew whenever it is enumerated.
    /// </summary>
    static IEnumerable<(long Mate, ItemTransaction Good)> Requests(Islander player) =>
        from request in player.Get<IGuildHelpService>().OrderHelpParams ?? []
        where request.PlayerId != player.Get<IPlayerService>().PlayerId.Current
        let good = request.Position.Requirement.ToItemTransaction()
        where player.Design.Resources.Find(new(good.Item.Id)) is { } kind && player.Level >= kind.UnlockLevel
        select (request.PlayerId, good);

    static bool IsAskedToHelp(Islander player) =>
        player.Tasks.Any(open => open.Task.Kind == QuestTaskKind.HelpFulfillOrder);

    /// <summary>For one crate of each order.</summary>
    static void AskForHelp(Islander player)
    {
        var boards = player.Get<IOrderBoardService>();
        foreach (var type in player.Design.OrderboardSlots
            .Where(type => type.RequestOrderHelpActionCounterId is not null))
        {
            // Passes over boards that the player doesn't have or that aren't active now.
            if (!boards.TryGetOrderBoardParam(type.Id.Value, out var board)
                || !board.IsActiveAtTime(player.Timestamp)) continue;
            // An order qualifies if its crates are all open or fulfilled, so one with a crate that
            // already waits for help gets no second request. Of the open crates, the last is asked
            // for. The list is a copy, so that the requests can't disturb the loop.
            foreach (var order in board.Order.Where(order =>
                !order.RewardingPhase && order.IsActiveAtTime(player.Timestamp)).ToList())
                if (order.Position.All(crate => crate.State is OrderPositionStateType.PositionOpen
                        or OrderPositionStateType.PositionFulfilled)
                    && order.OpenPositions().LastOrDefault() is { } crate)
                    player.Do(() => boards.RequestHelpAsync(type.Id.Value, order.OrderId, crate.PositionId));
        }
    }

    /// <summary>Pays for the guild's next building with what is left over once the next land is paid.</summary>
    static void GiveFromPlenty(Islander player)
    {
        var (coins, funds) = (player.Design.Constants.SoftCurrency, player.Design.Constants.GuildFunds!.Value);
        var gift = player.Design.ResourceExchangeContainers["guildCoinSack"];
        // If the next land costs 30,000 coins, 130,000 are kept. Costs in other items don't count
        // here.
        var kept = Plenty + new BuyingLand().Wants(player).Where(cost => cost.Item == coins).Sum(cost => cost.Amount);
        foreach (var building in player.Buildings)
        {
            // What remains is an idle guild building that has a next level whose requirements are
            // met.
            if (building.Get<Building>().Type is not { IsGuildBuilding: true } type
                || !building.IsIn(BuildingState.Idle)
                || player.Design.Levels.After(type) is not { ConstructionStates: var next }
                || !next.Requirements.AreMet(player.Get<IPlayerFacts>())) continue;
            var price = next.Costs.Where(cost => cost.Item == funds).Sum(cost => cost.Amount);
            // Buys one sack per pass until the funds cover the price, the coins are down to what
            // is kept, or a purchase fails. Funds and coins are read anew each time; values read
            // before the loop would never end it.
            while (Funds() < price && player.Has(coins) > kept && player.Do(() => player.Get<IPlayerRequests>()
                .TryAsync(new BuyGuildResourceExchangeContainerRequest { Id = gift.Id.Value }))) ;
            // Returns instead of trying the next building, so that funds gathered for this one
            // aren't spent on another.
            if (Funds() < price) return;
            player.Do(() => player.Get<IBuildingService>().TryUpgradeBuildingAsync(building));
        }

        long Funds() => player.Get<IGuildInventoryService>().GetAmount(funds);
    }

    /// <summary>Best on somebody whom it can help.</summary>
    void CallOnSomebody(Islander player, IGuildService guild)
    {
        player.Do(guild.GetGuildInfoAsync);
        var self = player.Get<IPlayerService>().PlayerId.Current;
        // If there is nobody to help, the default pair makes this 0.
        var needy = Requests(player).FirstOrDefault(request => player.CanPayAtOnce([request.Good])).Mate;
        // True ranks above false, so the needy mate comes first. If no member has that id, MaxBy
        // keeps the first one, and the call is merely a friendly one. Without other members there
        // is no call.
        if (player.Get<IGuildMemberManagement>().GetCurrentGuildMembers().Where(member => member.PlayerId != self)
            .MaxBy(member => member.PlayerId == needy) is not { } mate) return;
        var visits = player.Get<IVisitOtherPlayerService>();
        player.Do(() => visits.VisitOtherPlayerAsync(mate.PlayerId));
        player.Hand.RunFor(2);
        foreach (var board in player.Design.OrderboardSlots) TryHelp(player, visits, board.Id.Value);
        while (curiosity.TryNew(player, player.Hand.Ui) && visits.IsVisitingAnotherPlayer) ;
        // Has to come last, as the boards and the looking around above belong to the host's
        // island.
        player.Do(visits.ReturnToOwnArchipelagoAsync);
    }

    static void TryHelp(Islander player, IVisitOtherPlayerService visits, int id)
    {
        var boards = visits.OtherPlayerOrderBoardService;
        if (!boards.TryGetOrderBoardParam(id, out var board)) return;
        // The first crate whose help is asked for and whose good the player can pay at once; the
        // default pair means that there is none.
        var wanted = (
            from order in board.Order
            from crate in order.Position
            where crate.State == OrderPositionStateType.PositionHelpRequested
                && player.CanPayAtOnce([crate.Requirement.ToItemTransaction()])
            select (order.OrderId, crate.PositionId)).FirstOrDefault();
        if (wanted == default) return;
        _ = player.Island.Start(async () =>
        {
            await boards.OpenVehicleOrderBoardDialogAsync(id);
            return true;
        });
        // Both ids must match: (3, 2) is crate 2 of order 3, not crate 2 of another order.
        player.Press(player.See<AVehicleOrderBoardDialog>()?.All<OrderBoardItem>().FirstOrDefault(item =>
            item.CurrentData is { } data && (data.OrderId, data.OrderPositionParam.PositionId) == wanted));
        player.Press(player.See<OrderBoardContextPanel>()?.FindControl("orders.crate.fill"));
        // Clears the screen before the next board is tried.
        player.CloseAll();
    }
}
