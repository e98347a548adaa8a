using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>A button that opens the shop where it sells a present that a resident wants.</summary>
public sealed class OpenDealsFromPresents : Button
{
    Id<NpcType>? targetNpc;
    View? owner, parent;

    /// <summary>Whether the dialogs about presents close before the shop opens.</summary>
    public bool ClosePresentDialog { get; init; } = true;

    public void Setup(Id<NpcType> npc) => targetNpc = npc;

    /// <summary>The dialog that holds this button, and the one that opened it.</summary>
    public void SetParentAndCurrentCompletionSource(View ownerDialog, View parentDialog)
    {
        owner = ownerDialog;
        parent = parentDialog;
    }

    protected override async Task RunAsync()
    {
        if (targetNpc is not { } npc)
        {
            Log.Error<OpenDealsFromPresents>("Something is off, this should not be called if is not setup previously");
            return;
        }
        var tab = ChooseTab(
            Get<IBalancingDataService>().Current, npc,
            Get<IDailyDealService>().GetActiveDailyDeals(DailyDealGroup.StandardDailyDeal) ?? [],
            Get<IHotDealService>().GetActiveHotDeals() ?? []);
        if (ClosePresentDialog && owner is not null && parent is not null)
        {
            owner.CompleteWithDefault();
            parent.CompleteWithDefault();
        }
        await DealShortcuts.OpenAsync(Stage.Tools, tab);
    }

    /// <summary>The daily deals, unless only a hot deal still has a present for the resident.</summary>
    internal static ShopTabIdentifier ChooseTab(
        DesignData design, Id<NpcType> npc,
        IEnumerable<DailyDealContainerParam> dailyDeals, IEnumerable<HotDealContainerParam> hotDeals)
    {
        var (isDailyDeal, isHotDeal) = DealShortcuts.Find(design, IsPresent, dailyDeals, hotDeals);
        return isHotDeal && !isDailyDeal ? ShopTabIdentifier.HotDeals : ShopTabIdentifier.DailyDeals;

        bool IsPresent(ItemTransaction reward) =>
            design.Items.Find(reward.Item) is NpcPresentType present && present.NpcIds.Contains(npc);
    }
}
