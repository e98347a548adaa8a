/*
 * Draws the contents of orders and works out their pay from the worth of the goods, which is price
 * times amount. Draw first decides between a fixed first order, an ad and random goods, then
 * derives rewards and points from the worth. Steps and Return build the reward steps of a ship and
 * the crates that a plane brings back, using the same pay rules. Random choices come from the
 * player's own PlayerRandom, so the order of the draws affects the results. Nothing is added to
 * the board here; callers get new objects.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>Draws orders, and what they pay.</summary>
sealed class OrderGenerator(DesignData design, MakeableGoods goods, OrderEvents events)
{
    /// <summary>How far a position's worth strays from the average, either way.</summary>
    const double Spread = .35;

    /// <summary>How often goods are drawn anew when another order wants just the same ones.</summary>
    const int Redraws = 12;

    /// <summary>It asks for nothing that the board wants already, while other goods exist.</summary>
    public Order Draw(Player player, Board board, int id, int startTime)
    {
        var type = design.OrderboardSlots[board.Type];
        var rules = type.Orders;
        // If no size is defined for the player's level, a default one is used.
        var size = rules.SizeAt(player.Profile.Level) ?? new();
        var chance = player.Get<PlayerRandom>();
        var isFirst = board.Orders.Count == 0 && rules.FirstOrder.Count > 0;
        // A board holds at most one ad order, and the first order is never one. The random number
        // is drawn only when both hold.
        var isAd = !isFirst && !board.Orders.Exists(order => order.IsAd) && chance.NextDouble() < size.AdChance;
        var wanted = isFirst ? rules.FirstOrder : isAd ? []
            : type.OrderBoardType == OrderBoardKind.Market ? DrawUnlikeOthers(player, board, size)
            : DrawGoods(player, board, size);
        // An ad wants no goods and so has no positions; its worth comes from the size instead.
        var worth = isAd ? size.Worth : WorthOf(wanted);

        List<ItemTransaction> reward = [.. Pay(rules.OrderPay, worth)];
        if (type.OrderCompletionReward is { } extra) reward.Add(extra);
        if (events.PointsItemOf(player, type) is { } points) reward.Add(new(points, Points(rules.OrderPay, worth)));

        // Only customer orders with a duration get an end: a start of 1000 and a duration of 300
        // give 1300. The others keep 0. Positions are numbered from 1, because requests use 0 for
        // the whole.
        return new()
        {
            Id = id, StartTime = startTime, IsFixed = isFirst, IsAd = isAd,
            EndTime = type.UseCustomerOrderCommands && rules.Duration > 0 ? startTime + rules.Duration : 0,
            Positions = [.. wanted.Select((good, i) => Paying(i + 1, rules.PositionPay, WorthOf([good]), good))],
            Reward = reward.Summed(), Points = Points(rules.OrderPay, worth),
            Customer = type.UseCustomerOrderCommands ? DrawCustomer(chance, board) : null,
        };
    }

    /// <summary>A ship's reward steps, one for each row.</summary>
    public IEnumerable<Position> Steps(Board board)
    {
        // Every step is paid from the average worth of the rows: rows worth 100, 200 and 300 give
        // 200. DefaultIfEmpty makes it 0 for an empty board, where Average would otherwise throw.
        var worth = board.Orders.Select(order => WorthOf(order.Goods())).DefaultIfEmpty().Average();
        return design.OrderboardSlots[board.Type].Orders.StepPay.Take(board.Orders.Count)
            .Select((pay, i) => Paying(i + 1, pay, worth));
    }

    /// <summary>What a plane brings back: pay for each crate, but a surprise for the cheapest.</summary>
    public Order Return(Player player, OrderRules rules, Order delivered, int time)
    {
        var goodsByCrate = delivered.Goods();
        // Cheapest by the whole crate, price times amount, not by the price of one good. If the
        // rules hold no surprise, that crate is paid like the rest.
        var cheapest = goodsByCrate.MinBy(good => WorthOf([good]));
        return new()
        {
            Id = delivered.Id, IsRewarding = true, StartTime = time,
            EndTime = rules.Duration > 0 ? time + rules.Duration : 0,
            Positions =
            [
                .. goodsByCrate.Select((good, i) => good == cheapest && DrawSurprise(player, rules) is { } surprise
                    ? new() { Id = i + 1, Reward = [surprise] }
                    : Paying(i + 1, rules.ReturnPay, WorthOf([good]))),
            ],
        };
    }

    public static ItemTransaction? DrawSurprise(Player player, OrderRules rules) =>
        rules.Surprises.Count > 0 ? rules.Surprises[player.Get<PlayerRandom>().Next(rules.Surprises.Count)] : null;

    /// <summary>
    /// Unlike the order that it replaces, too. Where the player makes too few goods for a new combination, at least an
    /// amount differs.
    /// </summary>
    List<ItemTransaction> DrawUnlikeOthers(Player player, Board board, OrderSize size)
    {
        var others = board.Orders.ConvertAll(order => order.Goods().ToHashSet());
        var drawn = DrawGoods(player, board, size);
        // Compares the kinds of goods only, not their amounts, and gives up after Redraws
        // attempts, as a player with few goods may have no other combination.
        for (var i = 0; i < Redraws && others.Exists(WantsSameGoods); i++) drawn = DrawGoods(player, board, size);
        // Lowers the first amount until no order is exactly equal. If others want 5 and 4 of the
        // only good, a drawn 5 ends at 3. It stops at 1, even if an equal order remains.
        while (drawn is [{ Amount: > 1 } first, ..] && others.Exists(other => other.SetEquals(drawn)))
            drawn[0] = first with { Amount = first.Amount - 1 };
        return drawn;

        bool WantsSameGoods(HashSet<ItemTransaction> other) =>
            other.Count == drawn.Count && other.All(wanted => drawn.Exists(good => good.Item == wanted.Item));
    }

    List<ItemTransaction> DrawGoods(Player player, Board board, OrderSize size)
    {
        var chance = player.Get<PlayerRandom>();
        // ToList makes a copy, since drawn goods are removed from the choices below.
        var choices = goods.Of(player, events.HostOf(player, design.OrderboardSlots[board.Type])?.Id).ToList();
        // The size's list of goods narrows the choice only if at least one of them can be had;
        // otherwise it would leave nothing to draw.
        if (choices.Exists(good => size.Goods.Contains(good.Item)))
            choices.RemoveAll(good => !size.Goods.Contains(good.Item));
        var onBoard = board.Orders.SelectMany(order => order.Goods()).Select(good => good.Item).ToHashSet();
        var drawn = new List<ItemTransaction>();
        var count = chance.Next(size.MinPositions, size.MaxPositions + 1);
        while (drawn.Count < count && choices.Count > 0)
        {
            // Goods that no order on the board wants come first, and the rest are used only when
            // those run out. Removing each drawn good keeps it from appearing twice in one order.
            var fresh = choices.FindAll(good => !onBoard.Contains(good.Item));
            var good = chance.Pick(fresh.Count > 0 ? fresh : choices, good => WeightOf(good, size))!;
            choices.Remove(good);
            // NextDouble lies between 0 and 1, so the factor runs from .65 to 1.35. A worth of 200
            // becomes 130 to 270, which at a price of 10 asks for 13 to 27.
            var worth = size.Worth * (1 + Spread * (2 * chance.NextDouble() - 1));
            var amount = (long)Math.Round(worth / goods.PriceOf(good.Item));
            // The inner Max keeps the upper bound at 1 or more, as Clamp throws when it is below
            // the lower one.
            drawn.Add(new(good.Item, Math.Clamp(amount, 1, Math.Max(1, size.MaxAmount))));
        }

        return drawn;
    }

    /// <summary>Goods of which a fitting amount has the position's worth are likeliest; none is ruled out.</summary>
    int WeightOf(ResourceType good, OrderSize size)
    {
        // The first term is low for goods too cheap to reach the worth even at MaxAmount, the
        // second for goods of which one is already too dear. With a worth of 400 and a MaxAmount
        // of 20, prices of 10 and 800 both give .5 and so weigh 50, while 40 weighs the full 100.
        var price = goods.PriceOf(good.Item);
        var fit = Math.Min(price * size.MaxAmount / Math.Max(1, size.Worth), size.Worth / price);
        return (int)Math.Clamp(100 * fit, 10, 100);
    }

    /// <summary>
    /// Customers who already have an order on the board weigh 0. If none can be picked, the order
    /// has no customer.
    /// </summary>
    Id<NpcType>? DrawCustomer(PlayerRandom chance, Board board) =>
        chance.Pick(design.Npcs, npc => board.Orders.Exists(order => order.Customer == npc.Id) ? 0 : 1)?.Id;

    Position Paying(int id, OrderPay pay, double worth, ItemTransaction? requirement = null) =>
        new() { Id = id, Requirement = requirement, Reward = [.. Pay(pay, worth)], Points = Points(pay, worth) };

    /// <summary>
    /// Rounds up, so that a positive rate never pays nothing for goods of some worth: .3 coins on a
    /// worth of 5 make 2.
    /// </summary>
    IEnumerable<ItemTransaction> Pay(OrderPay pay, double worth)
    {
        if (pay.Coins > 0) yield return new(design.Constants.SoftCurrency, (long)Math.Ceiling(pay.Coins * worth));
        if (pay.Experience > 0)
            yield return new(design.Constants.Experience, (long)Math.Ceiling(pay.Experience * worth));
    }

    /// <summary>
    /// Points grow with the square root of the worth: at .5 points, a worth of 400 gives 10 and
    /// four times that worth gives only 20.
    /// </summary>
    static int Points(OrderPay pay, double worth) => (int)Math.Ceiling(pay.Points * Math.Sqrt(worth));

    double WorthOf(IEnumerable<ItemTransaction> wanted) => wanted.Sum(good => goods.PriceOf(good.Item) * good.Amount);
}
