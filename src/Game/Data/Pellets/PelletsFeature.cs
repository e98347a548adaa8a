/*
 * Registers the pellet service together with the items that are to be shown without a flight, and
 * adds two scenes for trying the effects. One drops pellets through the real service, towards a
 * registered target; the other drives a single storage panel directly, without service or flight.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;

namespace Kestrel.Tidewood.Game.Data.Pellets;

sealed class PelletsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // A new island is seen on the map, a new order slot on its board; they need no pellet.
        var slots = game.Options.Design.OrderboardSlots.Select(board => board.SlotResource);
        // The piggy bank lets its gems fly itself.
        var unseen = slots.Append(game.Options.Design.Constants.PiggyBankGems);
        // OfType leaves out nulls and whatever is no InventoryItemData, so the list holds only
        // items that the service can compare.
        var pellets = game.Service<IFlyingRewardPelletService>(new FlyingRewardPelletService
        {
            BlackListedInventoryGroups = [InventoryGroupType.BuildingGrounds],
            BlackListedItems = [.. unseen.OfType<InventoryItemData>()],
        });
        game.Scene("effects/pellets", () => Scene(game.Options.Design, pellets));
        game.Scene("effects/storage display", () => StorageDisplayScene(game.Options.Design));
    }

    static Row Scene(DesignData design, IFlyingRewardPelletService pellets)
    {
        var (coins, wheat) = (design.Resources["coins"], design.Resources["wheat"]);
        var button = new Button { Icon = "gift", Colors = Palette.Orange, AlignY = Align.Center };
        // The coins fly to the icon beside the button, whose priority of 2 beats a target with the
        // default of 1. For wheat this scene registers no target, so without one elsewhere its
        // pellet goes to a storage panel.
        InventoryChange[] changes = [new(coins.Item, 0, 25), new(wheat.Item, 20, 32)];
        // Both pellets leave from the button's middle. The action ends when the last is on its
        // way, not when it has landed.
        button.ActionAsync = () => pellets.DropPelletAsync(changes, button.WindowBounds.Center);
        var target = new FlyingRewardPelletRegisterer(coins.Item) { OnScreenPriority = 2 };
        return new() { Spacing = 500, Children = [button, new IconView(coins.Icon, 120) { Components = [target] }] };
    }

    static Row StorageDisplayScene(DesignData design)
    {
        var wheat = design.Resources["wheat"];
        var change = new InventoryChange(wheat.Item, 20, 32);
        var panel = new ItemStorageDisplay { AlignY = Align.Center };
        panel.SetIcon(wheat.Icon);
        var gain = new Button { Icon = "gift", Colors = Palette.Orange };
        gain.ActionAsync = () =>
        {
            // Needed before each count: the second call resets only the bar, while the number
            // animates from what it shows. Without this, a second press would find the number
            // already at its final amount.
            panel.UpdateDisplayToPreviousAmount(change);
            return panel.UpdateDisplayToCurrentAmountAsync(change);
        };
        return new() { Spacing = 60, Children = [gain, panel] };
    }
}
