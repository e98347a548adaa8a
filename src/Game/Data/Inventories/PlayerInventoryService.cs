using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Inventories;

sealed class PlayerInventoryService : InventoryService, IPlayerInventoryService
{
    /// <summary>Takes the totals of any message that declares some. The game state has its own step.</summary>
    public void Take(IMessage message)
    {
        if (message is IPlayerItems items and not PlayerGameStateResponse)
            Take(message, items.Item, isComplete: message is IAllPlayerItems);
    }
}
