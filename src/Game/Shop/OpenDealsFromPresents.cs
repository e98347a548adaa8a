using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>A button that opens the shop where it sells a present that a resident wants.</summary>
public sealed class OpenDealsFromPresents : Button
{
    Id<NpcType>? targetNpc;
    View? owner, parent;

    /// <summary>Whether the dialogs about presents close before the shop opens.</summary>
    public bool ClosePresentDialog { get; init; } = true;

    DesignData Design => Get<IBalancingDataService>().Current;

    public void Setup(Id<NpcType> npc) => targetNpc = npc;

    /// <summary>The dialog that holds this button, and the one that opened it.</summary>
    public void SetParentAndCurrentCompletionSource(View ownerDialog, View parentDialog) =>
        (owner, parent) = (ownerDialog, parentDialog);

    protected override async Task RunAsync()
    {
        if (targetNpc is not { } npc)
        {
            Log.Error<OpenDealsFromPresents>("Something is off, this should not be called if is not setup previously");
            return;
        }
        var isOnlyHotDeal = !DailyRewards().Any(IsPresent) && HotRewards().Any(IsPresent);
        var tab = isOnlyHotDeal ? ShopTabIdentifier.HotDeals : ShopTabIdentifier.DailyDeals;
        if (ClosePresentDialog)
        {
            owner?.CompleteWithDefault();
            parent?.CompleteWithDefault();
        }
        if (Get<IUiIdentifierService>().TryGetSceneObjectByUiIdentifier(IShopDialog.Identifier, out var shop))
            (shop as IShopDialog)?.OpenTab(tab);
        else await Get<IPaymentDialogService>().ShowShopDialogAsync(tab, queueDialog: false);

        bool IsPresent(ItemAmount? reward) =>
            reward is { } gain && Design.Items.Find(gain.Item) is NpcPresentType present
                && present.NpcIds.Contains(npc);
    }

    IEnumerable<ItemAmount?> DailyRewards() =>
        from deal in Get<IDailyDealService>().GetActiveDailyDeals(DailyDealGroup.StandardDailyDeal)
        where deal.TempPurchaseAmount < deal.TempMaxPurchaseAmount
        select Design.DailyDeals.Find(new Id<DailyDealType>(deal.DailyDealContainerId))?.Reward;

    IEnumerable<ItemAmount?> HotRewards() =>
        from deal in Get<IHotDealService>().GetActiveHotDeals()
        where deal.TempPurchaseAmount < deal.TempMaxPurchaseAmount
        select Design.HotDeals.Find(new Id<HotDealType>(deal.HotDealContainerId))?.Reward;
}
