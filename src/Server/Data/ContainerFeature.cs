using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Opens containers whose contents are drawn at random.</summary>
sealed class ContainerFeature(DesignData design, Cashier cashier) : Feature
{
    const int MaxAtOnce = 1000;

    [Command(CommandCode.DrawFromRandomResourceContainer)]
    DrawFromRandomResourceContainerResponse Open(Player player, DrawFromRandomResourceContainerRequest request)
    {
        if (request.ContainerItem?.ToAmount() is not { Amount: > 0 and <= MaxAtOnce } crates)
            throw new Refused(StatusCode.InvalidItemId);
        var type = TypeOf(crates.Item) ?? throw new Refused(StatusCode.InvalidContainerId);
        var content = type.Content.Where(entry => player.Meets(entry.Requirement)).ToList();
        cashier.Pay(player, [crates]);

        var chance = player.Get<Chance>();
        var rewards = new List<ItemAmount>();
        for (var draws = crates.Amount * type.DrawCount; draws > 0; draws--)
        {
            var drawn = chance.Pick(content, entry => entry.Weight) ?? throw new Refused(StatusCode.NoRewardsDrawn);
            rewards.Add(new(drawn.Item, drawn.Amount));
        }
        player.Inventory.Earn(rewards);
        return new();
    }

    RandomResourceContainerType? TypeOf(ItemId item) =>
        design.RandomResourceContainers.Find(new Id<RandomResourceContainerType>(item.Id))
        ?? design.RandomResourceContainers.FirstOrDefault(type => type.RelatedResourceId?.Value == item.Id);
}
