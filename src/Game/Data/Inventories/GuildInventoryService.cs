using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Inventories;

sealed class GuildInventoryService : InventoryService, IGuildInventoryService
{
    /// <summary>Takes the totals of any message that declares some. The game state has its own step.</summary>
    public void Take(IMessage message)
    {
        if (message is IGuildItems items and not PlayerGameStateResponse)
            Take(message, items.GuildItem, isComplete: message is IAllGuildItems);
    }
}
