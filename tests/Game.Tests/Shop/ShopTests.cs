/*
 * Plays the shop from the player's side, in the running game and against the test server, from the
 * button that opens it to the balances after a purchase. The tests that need a game build their
 * own TestIsland, whose level or old world decides which tabs and deals exist. Time passes only
 * while the island or its player runs frames, so a result has to be waited for before it is
 * asserted. Open brings up the dialog, Card waits for a matching offer, and Buy clicks through its
 * confirmation, while other tests call the deal services directly. Sorting is checked without a
 * game.
 */
using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Services.Offerwall;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Shop.Ui.Pages;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Shop;

public sealed class ShopTests
{
    const DailyDealGroup Standard = DailyDealGroup.StandardDailyDeal;

    [Fact]
    public void A_deal_is_confirmed_paid_and_counted_down_and_looking_clears_the_badge()
    {
        using var island = new TestIsland(sample: 6);
        var button = island.Player.Wait<ShopHudButton>();
        island.Player.Until(() => button.Find<CountBadge>()?.Count == 2);
        island.Player.Click(button);
        // Paying coins for goods keeps the two sides apart: the coin balance only falls and the
        // goods only rise, so both can be checked exactly.
        var card = Card(island, offer =>
            offer.CostType == CostType.SoftCurrency && offer.Reward.Item.Group == InventoryGroupType.Goods);
        var offer = (SingleRewardOfferViewData)card.Item;
        var inventory = island.Get<IPlayerInventoryService>();
        // The coins are asked of the server, while the goods are read from the game's own
        // inventory, so the assertions below cover both ends of the purchase.
        var (coins, held) = (island.Amount("coins"), inventory.GetAmount(offer.Reward.Item));
        // The price is taken from the label on the button, so the player is held to what was
        // shown. This parse accepts digits without group separators, and a label such as "1,200"
        // would throw.
        var price = int.Parse(PriceOf(card).Find<Localizer>()!.Text.ToString(), CultureInfo.InvariantCulture);

        Buy(island, card);

        // Buy returns right after its click, so this wait has to precede the balance checks. The
        // title key finds the offer again, and a remaining amount of 2 shows that the purchase was
        // counted.
        Card(island, shown => shown.TitleKey == offer.TitleKey && shown.RemainingPurchaseAmount == 2);
        Assert.Equal(coins - price, island.Amount("coins"));
        Assert.Equal(held + offer.Reward.Amount, inventory.GetAmount(offer.Reward.Item));
        Assert.Equal(1, button.Find<CountBadge>()!.Count);
    }

    [Fact]
    public void Deals_that_end_close_their_confirmation_and_return_even_if_the_first_request_is_lost()
    {
        using var island = new TestIsland(sample: 6);
        var deals = island.Get<IDailyDealService>();
        // The cheat changes the end only on the server. The next statement asks for the deals anew
        // and hands them to the service, because an answer to Ask comes back to the test.
        island.Ask(new SetDailyDealContainerRemainingTimeCheatRequest { RemainingSeconds = 10 });
        deals.SetUpdatedInformation(island.Ask(new DailyDealContainerInfoRequest()).DealContainerGroup);
        var end = deals.GetDailyDealExpirationTimestamp(Standard);
        // The service lists containers, but a purchase takes the design's entry, so each
        // container's id is looked up there.
        var offered = deals.GetActiveDailyDeals(Standard)!
            .Select(deal => TestIsland.Design.DailyDeals[new Id<DailyDealType>(deal.DailyDealContainerId)]).ToList();
        var (video, paid) = (offered.Find(deal => deal.IsAdvertisement)!, offered.Find(deal => deal.Cost is not null)!);

        Assert.False(island.Finish(deals.TryPurchaseDailyDealAsync(video)));
        // The purchase is started but not finished, since it stays open behind its confirmation
        // dialog. A second attempt meanwhile must answer false and leave the first one pending.
        var purchase = island.Start(() => deals.TryPurchaseDailyDealAsync(paid));
        island.Player.Wait<SingleCostRewardConfirmationDialog>();
        Assert.False(island.Finish(deals.TryPurchaseDailyDealAsync(paid)));
        Assert.False(purchase.IsCompleted);

        // Nobody answers the dialog. Finish keeps playing until the ten seconds are over, and the
        // purchase then ends by itself with false.
        Assert.False(island.Finish(purchase));
        Assert.Empty(deals.GetActiveDailyDeals(Standard)!);
        // The connection breaks while the list is empty, so the deals can return only if the game
        // recovers from it. The later expiration checked at the end shows that they are a new set
        // and not the old one.
        island.Wire.Cut();
        island.Player.Until(() => deals.GetActiveDailyDeals(Standard)?.Count > 0);
        Assert.True(deals.GetDailyDealExpirationTimestamp(Standard) > end);
    }

    [Fact]
    public void Deals_that_come_too_late_are_gone_at_once_unless_the_game_quits()
    {
        using var island = new TestIsland(sample: 6);
        var deals = island.Get<IDailyDealService>();
        Take(Standard);
        Assert.Empty(deals.GetActiveDailyDeals(Standard)!);

        // After the loop has quit there is no list to assert. The second call has to return
        // without throwing, and an error it logged would fail the test when the island is
        // disposed.
        island.Loop.Quit();
        Take(DailyDealGroup.ThemedEvent);

        // A timestamp of 1 lies far in the past, so the group has expired on arrival although it
        // brings a container.
        void Take(DailyDealGroup group) => deals.SetUpdatedInformation(new DailyDealContainerGroupParam
        {
            DailyDealsGroupId = (int)group, ReRollTimestamp = 1,
            AvailableContainers = { new DailyDealContainerParam() },
        });
    }

    [Fact]
    public void A_video_pays_for_its_deal_which_is_then_sold_out()
    {
        using var island = new TestIsland(sample: 6);
        // The hot deals arrive some frames after the start, so the page is opened only once there
        // is something to show on it.
        island.Player.Until(() => island.Get<IHotDealService>().GetActiveHotDeals()?.Count > 0);
        Open(island, ShopTabIdentifier.HotDeals);
        var coins = island.Amount("coins");

        // Clicking the price button itself starts the video, with no confirmation in between as in
        // Buy.
        island.Player.Click(PriceOf(Card(island, offer => offer.CostType == CostType.Advertisement)));
        var collect = (Pressable)island.Player.Wait<InGameAdvertisementDialog>().FindControl("adverts.collect")!;
        // The button exists before it can be used, so the player has to sit through the video
        // until it becomes available.
        island.Player.Until(() => collect.IsAvailable);
        island.Player.Click(collect);

        var card = Card(island, offer => offer is { CostType: CostType.Advertisement, ShowAsSoldOut: true });
        Assert.False(PriceOf(card).IsAvailable);
        // The sum holds because this deal's reward is coins. The amount is read from the sold-out
        // card, which still carries its reward.
        Assert.Equal(coins + ((SingleRewardOfferViewData)card.Item).Reward.Amount, island.Amount("coins"));
    }

    [Fact]
    public void No_video_is_shown_for_a_deal_once_the_days_videos_are_used_up()
    {
        using var island = new TestIsland(sample: 6);
        var videos = TestIsland.Design.PlayerActionCounters["dealVideos"];
        // The server sets the counter, and its answer is given to the game's own service, so both
        // agree that the videos are used up before the purchase is tried.
        island.Get<IPlayerActionCountersService>().SetPlayerActionCounter(
            island.Ask(new SetActionCounterCheatRequest { BalancingId = videos.Id.Value, Counter = 10 }).ActionCounter);
        var deals = island.Get<IDailyDealService>();
        var video = deals.GetActiveDailyDeals(Standard)!
            .Select(deal => TestIsland.Design.DailyDeals[new Id<DailyDealType>(deal.DailyDealContainerId)])
            .First(deal => deal.IsAdvertisement);

        // Nothing here would collect a video's reward, so the task is expected to end by itself
        // with a refusal.
        Assert.False(island.Finish(deals.TryPurchaseDailyDealAsync(video)));
    }

    [Fact]
    public void An_old_world_buys_coins_and_is_led_to_the_gems_of_the_same_shop_when_it_lacks_them()
    {
        using var island = new TestIsland(oldWorld: true);
        // The shop opens by itself in this world. It is awaited and then closed, so that it cannot
        // appear later and be taken for the one the test opens.
        island.Player.Until(() => island.Get<IPaymentDialogService>().IsShopOpen.Current);
        island.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("gems", 10) } });
        var (coins, gems) = (island.Amount("coins"), island.Amount("gems"));
        var shop = Open(island, ShopTabIdentifier.SoftCurrency);

        // The sort order of these offers is used as their price: the one at 10 takes 10 gems and
        // brings 550 coins, and the one at 250 is more than the player has left.
        Buy(island, Card(island, offer => offer.SortOrder == 10));
        island.Player.Until(() => island.Get<IPlayerInventoryService>()
            .GetAmount(TestIsland.Design.Constants.HardCurrency) == gems - 10);
        Assert.Equal(coins + 550, island.Amount("coins"));

        Buy(island, Card(island, offer => offer.SortOrder == 250));
        island.Player.Click(island.Player.Wait<MissingResourcesLayout>().Shop);

        island.Player.Wait<HardCurrencyPackagesTabContent>();
        // The way to the gems must change the tab of the open dialog. A second ShopDialog on the
        // stack would make Single fail, and a replaced one would make Same fail.
        Assert.Same(shop, Assert.Single(island.Get<IUiStackingService>().Views.OfType<ShopDialog>()));
    }

    [Fact]
    public void New_deals_cost_gems_and_lacking_them_leads_past_the_question_to_the_packs()
    {
        using var island = new TestIsland(sample: 6);
        var deals = island.Get<IDailyDealService>();
        // With 39 minutes left the skip costs 2 gems, as asserted below. The 60 days set later
        // make it dearer than the player can pay.
        WaitFor(TimeSpan.FromMinutes(39));
        var (end, gems) = (deals.GetDailyDealExpirationTimestamp(Standard), island.Amount("gems"));
        Open(island, ShopTabIdentifier.DailyDeals);

        Skip();
        island.Player.Until(() => deals.GetDailyDealExpirationTimestamp(Standard) > end);
        Assert.Equal(gems - 2, island.Amount("gems"));

        WaitFor(TimeSpan.FromDays(60));
        Skip();
        island.Player.Click(island.Player.Wait<MissingResourcesLayout>().Shop);
        island.Player.Until(() => island.Get<IUiStackingService>().Front is ShopDialog);
        island.Player.Wait<HardCurrencyPackagesTabContent>();

        // No time passes for the deals here. The server is told how much remains, 39 minutes being
        // 2340 seconds, and the service receives the changed group, which leaves both with the
        // same end.
        void WaitFor(TimeSpan time)
        {
            island.Ask(
                new SetDailyDealContainerRemainingTimeCheatRequest { RemainingSeconds = (int)time.TotalSeconds });
            deals.SetUpdatedInformation(island.Ask(new DailyDealContainerInfoRequest()).DealContainerGroup);
        }

        // Two different buttons are clicked: the one on the page opens the question, and the one
        // in the dialog agrees to its price.
        void Skip()
        {
            island.Player.RunFor(1);
            island.Player.Click(island.Player.Wait<DailyDealsTabContent>().Find<SkipButton>()!);
            island.Player.Click(island.Player.Wait<SkipTimerConfirmationDialog>().Find<SkipButton>()!);
        }
    }

    [Fact]
    public void A_locked_tab_gives_way_and_a_level_opens_it_with_its_deals()
    {
        using var island = new TestIsland(sample: 4);
        var shop = Open(island, ShopTabIdentifier.DailyDeals);
        // The deals were asked for, but at level 4 their tab is locked, and the special offers
        // appear instead.
        island.Player.Wait<SpecialOfferTabContent>();
        var tabs = shop.Find<ShopTabScrollerController>()!.Items;
        Assert.Equal([5, 6, 7, 8], tabs.Where(tab => tab.IsLocked).Select(tab => tab.Tab.UnlockLevel()));
        island.Player.Click(shop.All<ShopTabCellView>().First(tab => tab.Item.IsLocked));
        var reason = island.Player.Wait<FloatingText>();
        // The text is given a second before its place is compared with the title, so that the
        // check does not depend on its first frame.
        island.Player.RunFor(1);
        Assert.False(reason.WindowBounds.Overlaps(shop.Find<DialogFrame>()!.Title.WindowBounds));
        shop.CompleteWithDefault();

        // The requirement is a total, so only the missing part is added: if it were 500 and the
        // player had 320, the player would get 180.
        var needed = TestIsland.Design.PlayerLevels["level-5"].Requirements!.CurrentResourceState[0].Amount;
        island.Ask(new AddItemsCheatRequest
        {
            Item = { TestIsland.Item("experience", needed - island.Amount("experience")) },
        });

        island.Player.Until(() => island.Get<IDailyDealService>().GetActiveDailyDeals(Standard)?.Count == 6);
    }

    [Fact]
    public void A_tab_that_is_not_listed_opens_no_page_until_another_is_chosen()
    {
        using var island = new TestIsland(sample: 8);
        var shop = Open(island, new("gone"));
        // An absence cannot be waited for, so a second is played to give a wrongly chosen tab the
        // chance to show.
        island.Player.RunFor(1);
        Assert.DoesNotContain(shop.Find<ShopTabScrollerController>()!.Items, tab => tab.IsSelected);
        Assert.Null(shop.Find<SpecialOfferTabContent>());

        island.Player.Click(shop.Find<ShopTabCellView>()!);

        island.Player.Wait<SpecialOfferTabContent>();
    }

    [Fact]
    public void The_end_of_any_group_empties_a_page_of_deals_until_the_answer_comes()
    {
        using var island = new TestIsland(sample: 8);
        Open(island, ShopTabIdentifier.DailyDeals);
        var list = island.Player.Wait<SingleRewardOfferPairScroller>(cards => cards.Items.Count > 0);

        // A different group from the one on the page gets an end two seconds away and no
        // containers. The page must empty all the same, and fill again when the server has
        // answered.
        island.Get<IDailyDealService>().SetUpdatedInformation(new DailyDealContainerGroupParam
        {
            DailyDealsGroupId = (int)DailyDealGroup.SkinMerchant,
            ReRollTimestamp = island.Get<ITimeService>().CurrentUtcTimestampInt + 2,
        });

        // The order matters: the list is full beforehand, so the second wait would pass at once
        // without this one.
        island.Player.Until(() => list.Items.Count == 0);
        island.Player.Until(() => list.Items.Count > 0);
    }

    [Fact]
    public void The_offerwall_stands_behind_the_gems_where_it_is_switched_on()
    {
        using var island = new TestIsland(sample: 15);
        island.Get<FeatureFlagService>().SetFeatureFlags([new() { IsActive = true }]);
        island.Get<OfferwallService>().Start();
        island.Player.Until(island.Get<IOfferwallService>().IsOfferwallAvailable);
        var shown = 0;
        island.Get<LocalOfferwall>().Content = () => Task.FromResult(++shown);
        Open(island, ShopTabIdentifier.HardCurrency);
        var list = island.Player.Wait<SingleRewardOfferPairScroller>(gems => gems.Items.Count == 7);

        // The entry stands behind the seven gem packages, so the list is scrolled to its end
        // before the entry is looked for.
        list.ScrollShare = 1;
        island.Player.Click(island.Player.Wait<OfferwallEntryPointCellView>().Find<Button>()!);

        island.Player.Until(() => shown == 1);
    }

    [Fact]
    public void The_card_of_a_bundle_names_its_last_gems_in_the_title_and_lists_the_rest()
    {
        using var island = new TestIsland(sample: 6);
        var offers = island.Get<IPaymentOfferService>();
        island.Player.Until(() => offers.GetAllActiveOffers().Count > 0);
        var any = offers.GetAllActiveOffers()[0];
        var (coins, gems) = (TestIsland.Design.Constants.SoftCurrency, TestIsland.Design.Constants.HardCurrency);
        // Gems occur twice so that the choice shows: the last entry, 2 gems, moves into the title,
        // while the single gem and the 3 coins stay in the list in their order.
        var variant = any.OfferSpecification with { Rewards = [new(gems, 1), new(gems, 2), new(coins, 3)] };
        var bundle = new PaymentOfferPackage(any.OfferBalancingAsset, variant, any.PaymentPackage, priority: 0);

        var card = new SpecialRewardOfferViewDataListCreator(island.Player.Ui.Stage.Tools)
            .GetDefaultSpecialRewardOfferViewData(bundle, _ => { });

        Assert.Equal("2 gems and more", island.Get<ILocalizationService>().Localize(card.RewardTitleParam).Text);
        Assert.Equal([new(gems, 1), new(coins, 3)], card.Rewards);
    }

    /// <summary>
    /// The result is listed by columns of two, with "-" for a filler. Prices 10, 50, 20 and 5 are
    /// sorted to 5, 10, 20 and 50. The upper row takes 5, 10 and 20, and the lower one takes 50,
    /// which gives the pairs "5 50", "10 -" and "20 -". Three columns are kept even for a single
    /// offer, and seven offers need four.
    /// </summary>
    [Theory]
    [InlineData(new[] { 7 }, "7 - - - - -")]
    [InlineData(new[] { 10, 50, 20, 5 }, "5 50 10 - 20 -")]
    [InlineData(new[] { 1, 2, 3, 4, 5, 6, 7 }, "1 5 2 6 3 7 4 -")]
    public void Two_rows_read_from_left_to_right_by_price(int[] prices, string columnByColumn)
    {
        var sorted = SingleRewardOfferViewDataListCreator.SortListHorizontally(
            prices.Select(price => new SingleRewardOfferViewData { SortOrder = price }));

        Assert.Equal(columnByColumn, string.Join(' ', sorted.Select(entry =>
            entry is SingleRewardOfferViewData { IsGhostData: true } ? "-" : $"{entry.SortOrder}")));
    }

    /// <summary>The tabs are made before the server names the player's group.</summary>
    [Fact]
    public void A_test_group_opens_the_tabs_at_its_own_level()
    {
        using var content = new ContentCopy();
        // The comma belongs to the search text, so that a level such as 50 is not changed by its
        // first digit.
        content["groups/early/dealSlotAmounts.json"] =
            content["dealSlotAmounts.json"].Replace("\"playerLevel\": 5,", "\"playerLevel\": 2,");
        // Level 4 lies between the group's 2 and the usual 5, so the page opens only if the
        // group's value is in force.
        using var island = new TestIsland(sample: 4, configure: options => options with { Content = content.FullName });

        island.Start(async () =>
        {
            await island.Get<IBalancingDataService>().UseGroupAsync("Early");
            return true;
        });
        island.Player.Until(() => island.Get<IBalancingDataService>().AbTestGroup == "Early");

        Open(island, ShopTabIdentifier.DailyDeals);
        island.Player.Wait<DailyDealsTabContent>();
    }

    /// <summary>
    /// Only the view is waited for, not the task that shows it. The page inside may come later, so
    /// callers wait for its content themselves.
    /// </summary>
    static ShopDialog Open(TestIsland island, ShopTabIdentifier tab)
    {
        island.Start(async () =>
        {
            await island.Get<IPaymentDialogService>().ShowShopDialogAsync(tab);
            return true;
        });
        return island.Player.Wait<ShopDialog>();
    }

    static SingleRewardOfferView Card(TestIsland island, Func<SingleRewardOfferViewData, bool> where) =>
        island.Player.Wait<SingleRewardOfferView>(card => card.Item is SingleRewardOfferViewData offer && where(offer));

    /// <summary>
    /// Relies on the price button being the last one in the card's tree; a button added behind it
    /// would be taken instead.
    /// </summary>
    static Button PriceOf(SingleRewardOfferView card) => card.All<Button>().Last();

    static void Buy(TestIsland island, SingleRewardOfferView card)
    {
        island.Player.Click(card);
        // A dialog that has already ended may still be found after an earlier purchase, so only
        // one that is still open counts.
        var confirmation = island.Player.Wait<SingleCostRewardConfirmationDialog>(open => !open.Ended.IsCompleted);
        island.Player.Click(confirmation.Find<CostButton>()!);
    }
}
