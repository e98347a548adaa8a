/*
 * Settles ended participations on three occasions: when the game state is built, when a new run of
 * the same event begins, and when the client names runs. Each path gives Convert a predicate,
 * which picks entries from the player's EventState.Ended. SendLetter then takes the leftover goods
 * and puts their worth, with the prizes, into one letter per participation.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Inbox;

namespace Kestrel.Tidewood.Server.EventConversion;

/// <summary>
/// Takes what is left of an ended event's goods, and sends the prizes that it has reached, and what the rest is worth,
/// to the inbox.
/// </summary>
sealed class ConversionFeature(
    DesignData design, EventFeature events, ThresholdFeature ladders, InboxFeature inbox) : Feature
{
    /// <summary>Before the inbox lists its letters.</summary>
    public override HookOrder Order => HookOrder.Island;

    /// <summary>For events that ended while the player was away, or before the client could ask.</summary>
    public override void AddToGameState(Player player, PlayerGameStateResponse state) => Convert(player, _ => true);

    /// <summary>Nothing of one run counts in the next.</summary>
    public override void OnFact(Player player, Fact fact)
    {
        if (fact is EventBegan began)
            Convert(player, ended => ended.Event == began.Run.Event);
    }

    /// <summary>
    /// One running event among the ids refuses the whole request. Ids that match no ended
    /// participation just add no message.
    /// </summary>
    [Command(CommandCode.ConvertEventResources)]
    ConvertEventResourcesResponse ConvertEnded(Player player, ConvertEventResourcesRequest request) =>
        events.Parts(player).Exists(running => request.EventId.Contains(running.RunId))
            ? throw new Refused(StatusCode.EventIsRunning)
            : new() { Message = { Convert(player, ended => request.EventId.Contains(ended.RunId)) } };

    /// <summary>
    /// FindAll copies the matches before they leave the list, so a later call can't settle the same
    /// participation twice. Those without a letter return null, which OfType drops.
    /// </summary>
    List<InboxMessageTitleParam> Convert(Player player, Predicate<Participation> isMeant)
    {
        var ended = player.Get<EventState>().Ended;
        var due = ended.FindAll(isMeant);
        ended.RemoveAll(isMeant);
        return [.. due.Select(part => SendLetter(player, part)).OfType<InboxMessageTitleParam>()];
    }

    InboxMessageTitleParam? SendLetter(Player player, Participation part)
    {
        // Distinct is needed because ToDictionary throws on a repeated key. An event that the
        // design no longer has leaves this empty, so nothing is taken and prizes stay as they are.
        var goods = (design.Events.Find(part.Event)?.EventResource ?? []).Distinct().Select(id => design.Resources[id])
            .ToDictionary(good => good.Item);
        var (points, prizes) = ladders.Redeem(player, part);
        var leftOvers = goods.Keys.Select(item => new ItemTransaction(item, player.Inventory.GetAmount(item)))
            .Where(left => left.Amount > 0).ToList();
        // Each conversion rate makes its own pair, rounded up: 10 held at a rate of 0.25 give 2.5,
        // so 3. A good without rates makes no pair.
        List<(ItemTransaction Input, ItemTransaction Output)> pairs =
        [
            .. prizes.SelectMany(Worth).Summed().Select(prize => (points, prize)),
            .. from left in leftOvers from worth in Worth(left) select (left, worth),
        ];
        // Leftovers go even if they are worth nothing and no letter follows. Their amounts were
        // fixed by ToList above.
        player.Inventory.Adjust(leftOvers.Select(left => -left));
        if (pairs.Count == 0)
            return null;

        var body = new InboxMessageEventResourceConversionBodyParam
        {
            EventId = part.RunId, BalancingId = part.Event.Value, EventEndTime = part.EndTime,
        };
        foreach (var (input, output) in pairs)
            body.Conversion.Add(new ConversionItemPair { Input = input.ToItemParam(), Output = output.ToItemParam() });
        // The outputs aren't earned here but travel as attachments, from the same pairs that the
        // body lists.
        return inbox.Send(player.Id, new(InboxMessageType.EventResourceConversionMessage)
        {
            Title = new InboxMessageEventResourceConversionTitleParam
            {
                EventId = part.RunId, BalancingId = part.Event.Value,
            },
            Body = body,
            Attachments = [.. pairs.Select(pair => pair.Output)],
        });

        // The event's own goods have just lost their use, even as prizes.
        IEnumerable<ItemTransaction> Worth(ItemTransaction held) => goods.GetValueOrDefault(held.Item) is { } good
            ? good.ConversionRate.Select(rate => new ItemTransaction(
                rate.Item, (long)Math.Ceiling(rate.Amount * held.Amount)))
            : [held];
    }
}
