using Google.Protobuf;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Inventories;

sealed class GuildInventoryService : InventoryService, IGuildInventoryService
{
    /// <summary>Takes the totals of any message that declares some. The game state has its own step.</summary>
    public void Take(IMessage message)
    {
        if (message is IGuildItems items and not PlayerGameStateResponse && !IsOfAnotherGuild(message))
            Take(message, items.GuildItem, isComplete: message is IAllGuildItems);
    }

    /// <summary>A push may arrive after the player has left its guild.</summary>
    bool IsOfAnotherGuild(IMessage message) => message switch
    {
        GuildUpdateResponse { Guild: { } guild } => guild.GuildId != Get<IGuildFacts>().GuildId,
        GuildInventoryNotification news => news.GuildId != Get<IGuildFacts>().GuildId,
        BuyGuildResourceExchangeContainerResponse bought => bought.GuildId != Get<IGuildFacts>().GuildId,
        _ => false,
    };
}
