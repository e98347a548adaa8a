using Google.Protobuf;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Inventories;

sealed class PlayerInventoryService : InventoryService, IPlayerInventoryService
{
    /// <summary>Takes the totals out of any answer: they are in the field "item".</summary>
    public void Take(IMessage answer)
    {
        switch (answer)
        {
            case InventoryInfoResponse all:
                Replace(all.Item);
                break;
            case PlayerGameStateResponse or UpgradeGuildBuildingResponse or GuildInventoryNotification:
                break; // The first has its own step; the others tell what the guild owns.
            default:
                if (answer.Descriptor.FindFieldByName("item") is { IsRepeated: true } field
                    && field.Accessor.GetValue(answer) is IEnumerable<ItemParam> totals) UpdateBy(answer, totals);
                break;
        }
    }
}
