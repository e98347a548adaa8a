using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Shop.Billing.Testing;
using Kestrel.Tidewood.Game.Shop.Chains;
using Kestrel.Tidewood.Game.Shop.GrowthFunds;
using Kestrel.Tidewood.Game.Shop.Payments;
using Kestrel.Tidewood.Game.Shop.PiggyBanks;
using Kestrel.Tidewood.Game.Shop.Spotlight;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Shop;

/// <summary>The fund, the chain and the piggy bank, each from its button to the gems that it brings.</summary>
public sealed class EventOfferTests
{
    const int MarketBoard = 13001;

    [Fact]
    public void A_fund_pays_the_reached_levels_only_once_it_is_bought()
    {
        using var island = new TestIsland(sample: 8);
        var player = island.Player;
        var gems = island.Amount("gems");
        player.Until(() => island.Get<IPaymentOfferService>().IsInitialized);
        _ = island.Get<IPaymentDialogService>().ShowShopDialogAsync(new("GrowthFund"));
        var page = player.Wait<GrowthFundTabContent>();
        player.RunFor(1);

        var collect = page.FindControl("growthFund.collect")!;
        Assert.False(collect.IsAvailable);
        player.Click(collect);
        player.RunFor(3);
        Assert.Equal((gems, 0), (island.Amount("gems"), Waiting()));

        player.Click(page.All<Button>().First());
        Pay(island);
        player.Click(player.Wait<GrowthFundPayoutDialog>().FindControl("dialogs.ok")!);
        player.Until(() => Waiting() == 2);
        player.RunFor(1);
        player.Click(player.Wait<GrowthFundCellView>(cell => cell.Item.IsHighlighted).Find<Button>()!);

        player.Until(() => Waiting() == 1);
        Assert.Equal(gems + 80, island.Amount("gems"));

        int Waiting() => player.Find<GrowthFundBadge>()?.Find<CountBadge>()?.Count ?? 0;
    }

    [Fact]
    public void The_tab_of_a_fund_moves_last_when_all_is_collected()
    {
        using var island = new TestIsland(sample: 30);
        var player = island.Player;
        var fund = TestIsland.Design.GrowthFunds.Single();
        var offers = island.Get<IPaymentOfferService>();
        player.Until(() => offers.IsInitialized);
        offers.PurchaseOffer(offers.GetAllActiveOffers().Single(each => each.OfferId == fund.Offer.Value));
        Pay(island);
        player.Click(player.Wait<GrowthFundPayoutDialog>().FindControl("dialogs.ok")!);
        player.Until(() => island.Get<IGrowthFundService>().GetCollectiblePackageCountForAllActiveGrowthFunds() > 0);

        foreach (var package in fund.Packages)
        {
            var claim = island.Get<IResourceExchangeOfferService>().PurchaseOfferAsync(package.Value);
            player.Until(() => claim.IsCompletedSuccessfully);
        }
        _ = island.Get<IPaymentDialogService>().ShowShopDialogAsync();

        Assert.Equal("GrowthFund", player.Wait<ShopTabScrollerController>().Items[^1].Tab.Identifier.TabName);
    }

    [Fact]
    public void A_chain_is_walked_step_by_step_and_a_cancelled_purchase_gets_its_button_back()
    {
        using var island = new TestIsland(sample: 8);
        var player = island.Player;
        var run = Run(island, "treasureTrail");
        var gems = island.Amount("gems");
        player.Until(island.Get<IChainOfferService>().IsAnyChainOfferActiveForPlayer);
        player.RunFor(1);
        player.Click(player.Wait<SpotlightOfferHudButton>(button => button.Find<IconView>()!.Icon == "map"));
        var dialog = player.Wait<ChainOfferDialog>();

        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("coins", 100 - island.Amount("coins")) } });
        Take(0);
        Take(1);
        var shortfall = player.Wait<MissingResourcesViewController>().Find<CostButton>()!;
        gems -= shortfall.Cost!.Value.Amount;
        player.Click(shortfall);
        player.Until(() => dialog.IsInSight);
        Assert.Null(ButtonOf(1));
        Take(2);
        player.Wait<TestPurchaseDialog>().Complete(TestPurchaseChoice.Cancel);
        player.Wait<View>(view => view is GenericConfirmationDialog or SingleButtonDialog).CompleteWithDefault();
        Take(2);
        Pay(island);
        var payout = player.Wait<ShopPayoutDialog>();
        player.Until(() => !dialog.IsInSight);
        player.Click(payout.FindControl("payout.collect")!);
        Take(3);
        player.RunFor(2);
        Assert.Equal(gems + 10 + 100, island.Amount("gems"));
        Assert.Equal(4, dialog.All<OwnedLabel>().Count());

        island.Ask(new UpdateEventCheatRequest { EventId = run.EventId, Duration = 1 });
        player.Until(() => dialog.Ended.IsCompleted);

        void Take(int step)
        {
            player.Until(() => ButtonOf(step) is { Interactable: true }, what: $"step {step}");
            player.RunFor(1);
            player.Click(ButtonOf(step)!);
        }

        Button? ButtonOf(int step) => dialog.All<ChainOfferView>().ElementAtOrDefault(step)?.Find<Button>();
    }

    [Fact]
    public void Orders_fill_the_bank_and_its_last_chance_at_the_next_login_pays_what_it_holds()
    {
        using var island = new TestIsland(sample: 8);
        var player = island.Player;
        var bank = island.Get<IPiggyBankService>();
        var run = Run(island, "piggyBank");
        player.Until(bank.HasActivePiggyBank);
        player.RunFor(1);
        player.Click(player.Wait<PiggyBankHudButton>());
        player.Click(player.Wait<PiggyBankInfoDialog>().FindControl("dialogs.ok")!);
        var dialog = player.Wait<PiggyBankDialog>();
        Assert.False(dialog.Find<PiggyBankDialogLayout>()!.BuyButton.Active);
        dialog.CompleteWithDefault();

        var order = island.Ask(new PlayerGameStateRequest()).OrderBoard
            .Single(board => board.BalancingId == MarketBoard).Order
            .First(each => each.Position is [{ Requirement: not null }, ..]);
        island.Ask(new AddItemsCheatRequest { Item = { order.Position.Select(position => position.Requirement) } });
        island.Ask(new FulfillOrderRequest { BalancingId = MarketBoard, OrderId = order.OrderId });
        player.Until(() => bank.GetCurrentPiggyBankProgress() == 25);
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("piggyGems", 130) } });
        player.Until(() => bank.GetCurrentPiggyBankFillType() == PiggyBankFillType.FirstMilestone);
        var gems = island.Amount("gems");

        island.Ask(new UpdateEventCheatRequest { EventId = run.EventId, Duration = 1 });
        player.RunFor(3);
        player.Click(player.Wait<PiggyBankHudButton>());
        dialog = player.Wait<PiggyBankDialog>(shown => shown != dialog);
        dialog.CompleteWithDefault();
        player.RunFor(1);
        Assert.Empty(island.Errors);
        var other = new PiggyBankInfoDialog();
        _ = island.Get<IUiStackingService>().AskAsync(other);
        Reconnect();
        Reconnect();
        other.CompleteWithDefault();
        var lastChance = player.Wait<PiggyBankDialog>(shown => shown != dialog);
        Assert.True(lastChance.Find<PiggyBankDialogLayout>()!.LastChance.Active);
        lastChance.CompleteWithDefault();
        player.RunFor(3);
        Assert.Null(player.Find<PiggyBankDialog>());
        player.Click(player.Wait<PiggyBankHudButton>());
        player.Click(player.Wait<PiggyBankDialog>().Find<PiggyBankDialogLayout>()!.BuyButton);
        player.Wait<TestPurchaseDialog>();
        Assert.Null(island.Ask(new PiggyBankInfoRequest()).PiggyBank);
        Pay(island);
        player.Wait<RewardCelebrationStepDialog>().CompleteWithDefault();
        player.Wait<RewardCelebrationSummaryDialog>().CompleteWithDefault();
        player.RunFor(1);
        player.Click(player.Wait<PiggyBankPayoutDialog>().FindControl("dialogs.ok")!);
        player.RunFor(1);

        Assert.Equal(gems + 155, island.Amount("gems"));
        Assert.Null(player.Find<PiggyBankHudButton>());

        void Reconnect()
        {
            island.Wire.Cut();
            player.Until(() => !island.Get<INetworkService>().IsConnected.Current);
            island.Connect();
            player.RunFor(1);
        }
    }

    static EventParam Run(TestIsland island, string name) => island.Ask(
        new CreateEventCheatRequest { BalancingId = TestIsland.Design.Events[name].Id.Value, Duration = 3600 }).Event;

    static void Pay(TestIsland island) =>
        island.Player.Wait<TestPurchaseDialog>(panel => !panel.Ended.IsCompleted).Complete(TestPurchaseChoice.Buy);
}
