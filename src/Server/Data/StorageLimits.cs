using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>How much a player can store. Most gains may exceed the limits, so that no reward is lost.</summary>
sealed class StorageLimits(DesignData design, BuffFeature buffs)
{
    /// <summary>What of these won't fit.</summary>
    public IReadOnlyList<ItemTransaction> Excess(Player player, IEnumerable<ItemTransaction> gains) =>
        Storage.Excess(design, player.Inventory, buffs.Active(player), gains);

    public void RequireRoomFor(Player player, params IEnumerable<ItemTransaction> gains)
    {
        if (Excess(player, gains).Count > 0)
            throw new Refused(StatusCode.NotEnoughStorageSpace);
    }
}
