/*
 * Exchanges container items for random contents. Open finds the container type behind the item,
 * takes the containers through the cashier and adds what Draw returns to the inventory. Draw
 * itself only picks rewards, so a caller has to hand them out.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Opens containers whose contents are drawn at random.</summary>
sealed class ContainerFeature(DesignData design, Cashier cashier, RequirementChecker requirements) : Feature
{
    const int MaxAtOnce = 1000;

    [Command(CommandCode.DrawFromRandomResourceContainer)]
    DrawFromRandomResourceContainerResponse Open(Player player, DrawFromRandomResourceContainerRequest request)
    {
        // The upper bound also limits the loop in Draw, which runs once for each single draw.
        if (request.ContainerItem?.ToItemTransaction() is not { Amount: > 0 and <= MaxAtOnce } crates)
            throw new Refused(StatusCode.InvalidItemId);
        var type = TypeOf(crates.Item) ?? throw new Refused(StatusCode.InvalidContainerId);
        cashier.Pay(player, [crates]);
        player.Inventory.Earn(Draw(player, type, crates.Amount));
        return new();
    }

    /// <summary>What so many containers hold. It isn't the player's yet.</summary>
    public List<ItemTransaction> Draw(Player player, RandomResourceContainerType type, long amount)
    {
        // Entries whose requirements the player doesn't meet drop out before the draw, so the
        // weights of the others share the whole chance.
        var content = type.Content.Where(entry => requirements.Meets(player, entry.Requirement)).ToList();
        var chance = player.Get<PlayerRandom>();
        var rewards = new List<ItemTransaction>();
        // 3 containers with a DrawCount of 2 give 6 rewards. Equal ones stay separate entries.
        for (var draws = amount * type.DrawCount; draws > 0; draws--)
        {
            var drawn = chance.Pick(content, entry => entry.Weight) ?? throw new Refused(StatusCode.NoRewardsDrawn);
            rewards.Add(new(drawn.Item, drawn.Amount));
        }
        return rewards;
    }

    /// <summary>Ids repeat between kinds of items, so the whole item has to be the container's resource.</summary>
    RandomResourceContainerType? TypeOf(InventoryItemData item) =>
        design.RandomResourceContainers.FirstOrDefault(type =>
            design.Resources.Find(type.RelatedResourceId ?? new(type.Id.Value))?.Item == item);
}
