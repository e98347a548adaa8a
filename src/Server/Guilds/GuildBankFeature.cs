using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Guilds;

sealed record GuildFundsDonated(long Amount) : Fact;

/// <summary>Members pay with what is theirs, and the guild gets funds for it.</summary>
sealed class GuildBankFeature(
    DesignData design, Cashier cashier, RequirementChecker requirements, GuildRoster roster, GuildLog log) : Feature
{
    /// <summary>Returns the player's guild.</summary>
    public Guild Donate(Player player, Id<ResourceExchangeContainerType> id)
    {
        var guild = roster.RequireProven(player);
        var offer = design.ResourceExchangeContainers.Find(id) ?? throw new Refused(StatusCode.InvalidContainerId);
        if (offer.Category != ResourceExchangeCategory.GuildResourceExchange)
            throw new Refused(StatusCode.InvalidContainerCategory);

        requirements.Require(player, offer.Requirements);
        cashier.Pay(player, offer.Cost);
        guild.Inventory.Earn(offer.Reward);

        var amount = offer.Reward.Sum(reward => reward.Amount);
        guild.Members.Find(player.Id)!.FundContribution += amount;
        log.Write(guild, player.Id, GuildLogType.FundDonation, player.Id, amount);
        var news = new GuildInventoryNotification { GuildId = guild.Id, Item = { guild.TotalsOf(offer.Reward) } };
        roster.Push(guild, news, except: player.Id);
        player.Report(new GuildFundsDonated(amount));
        return guild;
    }

    [Command(CommandCode.BuyGuildResourceExchangeContainer)]
    BuyGuildResourceExchangeContainerResponse Buy(Player player, BuyGuildResourceExchangeContainerRequest request) =>
        new() { GuildId = Donate(player, new(request.Id)).Id };
}
