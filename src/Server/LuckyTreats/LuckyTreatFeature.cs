/*
 * Lets a player with the doghouse feature claim treats, spend them for random rewards and name the
 * dog. A regular treat comes from the claim command; a community treat is sent as a letter while
 * the game state is put together at login. Counters limit the claims, and the treats themselves
 * are items in the inventory, which Use pays with before it draws. The name is the only state kept
 * here, in DogState.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Inbox;
using Kestrel.Tidewood.Server.Profile;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.LuckyTreats;

/// <summary>
/// Holds just the name. An empty one is left out of the game state, so the client can show its own.
/// </summary>
sealed class DogState : IPlayerState
{
    public static string Domain => "dog";

    /// <summary>Empty until the player names him; until then each language has its own.</summary>
    public string Name { get; set; } = "";

    public RenamableParam ToParam() => new() { Renamable = RenamableObjectType.RenamableLuckyTreatDog, Name = Name };
}

/// <summary>The dog, who digs something up for each treat.</summary>
sealed class LuckyTreatFeature(
    DesignData design, Cashier cashier, ContainerFeature containers, ActionCounterFeature counters, InboxFeature inbox)
    : Feature
{
    /// <summary>Before letters and counters are listed.</summary>
    public override HookOrder Order => HookOrder.Island;

    /// <summary>
    /// Read from the design at each use, so no copy is kept that could differ from it.
    /// </summary>
    LuckyTreatConstants Treats => design.Constants.LuckyTreats;

    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        if (!player.HasFeature(FeatureUnlockType.Doghouse))
            return;
        // Only a dog that has been named is told to the client.
        if (player.Get<DogState>() is { Name: not "" } dog)
            state.Renamable.Add(dog.ToParam());
        // Building the state changes it here: this may send a letter and raise a counter. Both are
        // listed by later hooks, so Order has to stay before theirs.
        SendCommunityTreat(player);
    }

    [Command(CommandCode.ClaimLuckyTreat)]
    ClaimLuckyTreatResponse Claim(Player player, ClaimLuckyTreatRequest request)
    {
        player.RequireFeature(FeatureUnlockType.Doghouse);
        // Counted before the treat is given, so that a refusal by the counter leaves the player
        // without one.
        var counter = counters.Count(player, design.PlayerActionCounters[Treats.ClaimCounter]);
        player.Inventory.Earn(Some(Treats.Regular, 1));
        return new() { ActionCounter = counter };
    }

    [Command(CommandCode.UseLuckyTreat)]
    UseLuckyTreatResponse Use(Player player, UseLuckyTreatRequest request)
    {
        player.RequireFeature(FeatureUnlockType.Doghouse);
        var treat = new Id<ResourceType>(request.ResourceId);
        // Only these two resources are treats. Without this check, the id sent by the client could
        // name any other resource to pay with.
        if (treat != Treats.Regular && treat != Treats.Community)
            throw new Refused(StatusCode.InvalidItemId);
        // Keeps the amount at 1 or more before it becomes a price and a number of draws.
        if (request.Amount < 1 || request.Amount > Treats.MaxAmountOfUsableDogTreatsAtOnce)
            throw new Refused(StatusCode.InvalidInventoryItemAmount);
        cashier.Pay(player, [Some(treat, request.Amount)]);

        var answer = new UseLuckyTreatResponse();
        // Each kind of treat has its own table of rewards.
        var table = design.RandomResourceContainers[LuckyTreatConstants.RewardsOf(treat)];
        foreach (var (item, amount) in containers.Draw(player, table, request.Amount))
        {
            // Rolled for each drawn reward on its own, so one answer can mix doubled and plain
            // ones. With a chance of 0.25, a roll of 0.1 turns 3 into 6 and a roll of 0.6 leaves
            // 3.
            var isDoubled = player.Get<PlayerRandom>().NextDouble() < design.Constants.LuckyTreatDoubleRewardChance;
            var reward = new ItemTransaction(item, isDoubled ? 2 * amount : amount);
            // The amount earned is already doubled, and the answer shows the same; the flag only
            // tells that it happened.
            player.Inventory.Earn(reward);
            answer.Rewards.Add(new RewardItemParam { Item = reward.ToItemParam(), IsDoubledReward = isDoubled });
        }
        return answer;
    }

    [Command(CommandCode.ChangeLuckyTreatDogName)]
    ChangeLuckyTreatDogNameResponse Rename(Player player, ChangeLuckyTreatDogNameRequest request)
    {
        player.RequireFeature(FeatureUnlockType.Doghouse);
        var rules = design.Constants;
        var dog = player.Get<DogState>();
        // The dog's own length limits apply, but the pattern is the one for island names. What
        // Check returns is stored, and a refusal there leaves the old name.
        dog.Name = NameFeature.Check(request.Name,
            rules.LuckyTreatDogNameLengthMin, rules.LuckyTreatDogNameLengthMax, rules.RegExIslandNameFull);
        return new() { Dog = dog.ToParam() };
    }

    /// <summary>This world has no community site to claim one on, so a login claims it.</summary>
    void SendCommunityTreat(Player player)
    {
        var counter = design.PlayerActionCounters[Treats.CommunityClaimCounter];
        // At the limit the login goes on without a letter; this is no error.
        if (counters.IsAtLimit(player, counter))
            return;
        // Counting along with sending keeps the next login from sending another once the limit is
        // reached.
        counters.Count(player, counter);
        inbox.Send(player.Id, new Letter(InboxMessageType.FreeLuckyTreatMessage)
        {
            Title = new InboxMessageFreeLuckyTreatTitleParam { ResourceId = Treats.Community.Value },
            Body = new InboxMessageInboxMessageFreeLuckyTreatBodyParam { ResourceId = Treats.Community.Value },
            Attachments = [Some(Treats.Community, 1)],
        });
    }

    /// <summary>
    /// Treats are named by resource, while inventory and cashier deal in items, so the resource's
    /// item is looked up here.
    /// </summary>
    ItemTransaction Some(Id<ResourceType> treat, int amount) => new(design.Resources[treat].Item, amount);
}
