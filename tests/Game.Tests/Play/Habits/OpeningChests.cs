/*
 * Opens one stored chest per call. Act finds a container that the player owns and tries to open it
 * through the storage dialog; if that fails, it draws from it through the service.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Data.Containers;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Opens the chests that wait in the storage.</summary>
sealed class OpeningChests : IHabit
{
    public bool Act(Islander player)
    {
        var chest = player.Design.Resources.Select(resource => resource.Item)
            .FirstOrDefault(item => item.Group == InventoryGroupType.Containers && player.Has(item) > 0);
        // The default item stands for no chest found.
        if (chest == default) return false;
        if (player.TryByHand("chest", () => TryOpenByHand(player, chest))) return true;
        player.Do(() => player.Get<IRandomResourceContainerService>()
            .DrawFromRandomResourceContainerWithPelletDropsAsync(chest));
        // Counts as a turn whatever the service answered.
        return true;
    }

    static bool TryOpenByHand(Islander player, InventoryItemData chest)
    {
        var before = player.Has(chest);
        player.Press(player.Hand.Find<StorageButton>());
        player.Press(player.See<StorageDialog>()?.FindControl("storage.treasures"));
        player.Press(player.SeeRow<StorageCellView>(cell => cell.Item.Item == chest));
        player.Press(player.See<RandomResourceContainerInfoDialog>()?.Open);
        player.Hand.RunFor(1);
        player.LookUp();
        // Judges by the stock, not by the dialogs: 3 chests before and 2 now is a success, 3 and 3
        // sends Act to the service.
        return player.Has(chest) < before;
    }
}
