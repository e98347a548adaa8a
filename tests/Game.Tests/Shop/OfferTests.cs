using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Shop.Billing;
using Kestrel.Tidewood.Game.Shop.Billing.Testing;
using Kestrel.Tidewood.Game.Shop.Payments;
using Kestrel.Tidewood.Game.Shop.Spotlight;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Shop;

public sealed class OfferTests
{
    [Fact]
    public void Crossed_out_prices_keep_the_stores_currency()
    {
        (string Price, string Currency, float Bonus, float Discount, string Expected)[] cases =
        [
            ("$4.99", "USD", 1, 0, "$9.99"),
            ("$4.99", "USD", 0, .5f, "$9.99"),
            ("$4.99", "USD", 0, 0, "$4.99"),
            ("4,99 €", "EUR", .5f, 0, "7.49 €"),
            ("5 US$", "USD", 1, 0, "10.00 US$"),
            ("$1,234.56", "USD", 1, 0, "$2,468.99"),
            ("¥1,200", "JPY", 1, 0, "¥2,400.00"),
            ("KWD 1.250", "KWD", 1, 0, "KWD 2.49"),
            ("Rs. 499", "INR", 1, 0, "Rs. 998.00"),
            ("1 299 kr", "SEK", 1, 0, "2,598.00 kr"),
            ("free", "USD", 1, 0, "free"),
        ];
        using var island = new TestIsland();

        Assert.Equal(cases.Select(each => each.Expected), cases.Select(each =>
        {
            var product = new PaymentPackage("any") { PriceFormatted = each.Price, CurrencyCode = each.Currency };
            var package = new PaymentOfferPackage(new(), new(), product, 0);
            return island.Get<ILocalizationService>().Localize(each.Discount > 0
                ? PaymentOfferPriceHelper.GetDiscountStrikeThroughLocalizerParam(package, each.Discount)
                : PaymentOfferPriceHelper.GetStrikeThroughLocalizerParam(package, each.Bonus)).ToString();
        }));
    }

    [Fact]
    public void Prices_change_with_the_language()
    {
        using var island = new TestIsland(sample: 5);
        var offers = island.Get<IPaymentOfferService>();
        island.Player.Until(() => offers.IsInitialized);

        Assert.True(island.Get<ILocalizationService>().TrySetLanguage("de"));

        island.Player.Until(() => offers.GetAllActiveOffers() is { Count: > 0 } active
            && active.TrueForAll(package => package.PaymentPackage.PriceFormatted.Contains(',')));
    }

    [Fact]
    public void A_spotlight_offer_has_a_button_and_a_dialog_until_it_is_sold_out()
    {
        using var island = new TestIsland(sample: 5);
        var player = island.Player;

        player.Click(player.Wait<SpotlightOfferHudButton>());
        var dialog = player.Wait<SpotlightDialog>();
        player.Click(dialog.Find<HeroRewardOfferView>()!.Find<Button>()!);
        player.Click(player.Wait<TestPurchaseDialog>().FindControl("testStore.buy")!);
        player.Click(player.Wait<ShopPayoutDialog>().FindControl("payout.collect")!);

        player.Until(() => dialog.Ended.IsCompleted && player.Find<SpotlightOfferHudButton>() is null);
    }

    [Fact]
    public void A_pair_shares_one_button_and_its_dialog_closes_at_the_earlier_end()
    {
        using var island = new TestIsland(sample: 6);
        var (player, design) = (island.Player, island.Options.Design);
        var welcome = player.Wait<SpotlightOfferHudButton>();
        foreach (var (name, seconds) in ((string, int)[])[("picnic", 9000), ("grandPicnic", 100)])
            island.Ask(new CreateScheduledOfferCheatRequest
            {
                BalancingId = design.Offers[name].Id.Value, Duration = seconds,
            });
        player.RunFor(1);

        player.Click(Assert.Single(welcome.FindAbove<Hud>()!.All<SpotlightOfferHudButton>(), each => each != welcome));
        var dialog = player.Wait<SpotlightDialog>();
        Assert.Equal(2, dialog.All<HeroRewardOfferView>().Count());
        player.Sleep(TimeSpan.FromSeconds(100));

        player.Until(() => dialog.Ended.IsCompleted, limit: 5);
        var offers = island.Get<IPaymentOfferService>();
        player.Until(() => offers.TryGetActiveSpotlightOffers(out var left) && left.Count == 2);
    }

    [Fact]
    public void A_new_spending_tier_reaches_the_game_at_once()
    {
        using var island = new TestIsland();
        island.Ask(new SetShiftLevelCheatRequest { ShiftLevel = 3 });
        island.Player.Until(() => island.Get<IPlayerService>().ShiftLevel.Current == 3);
    }

    [Fact]
    public void An_offer_is_promoted_at_the_start_and_then_not_for_two_hours()
    {
        using var island = new TestIsland(sample: 5, configure: options => options with { PromotesOffers = true });
        var promotion = island.Get<PromoteOfferHandler>();
        island.Player.Wait<SpotlightDialog>().CompleteWithDefault();

        island.Player.Sleep(TimeSpan.FromMinutes(119));
        Assert.True(promotion.PromoteOfferAsync().IsCompleted);
        island.Player.Sleep(TimeSpan.FromMinutes(1));

        Assert.False(promotion.PromoteOfferAsync().IsCompleted);
    }

    [Fact]
    public void Nobody_is_led_to_a_shop_that_sells_nothing_for_money()
    {
        using var island = new TestIsland(
            sample: 12, connects: false, configure: options => options with { PromotesOffers = true });
        island.Server.TakesTestReceipts = false;
        island.Server.Restart();
        island.Connect();

        island.Player.Until(() => island.Get<IPaymentOfferService>().IsInitialized);
        island.Player.RunFor(5);
        Assert.Null(island.Player.Find<ShopDialog>());

        island.Player.Click(island.Player.Ui.All<InventoryDisplay>().Last().Find<SignButton>()!);
        island.Player.Wait<CurrencyDialog>().CompleteWithDefault();

        var gems = new ItemTransaction(TestIsland.Design.Constants.HardCurrency, 40);
        _ = island.Get<IUiStackingService>().AskAsync(new MissingResourcesViewController([gems]));
        Assert.False(island.Player.Wait<MissingResourcesLayout>().Shop.Active);
    }

    [Fact]
    public void After_a_lost_connection_an_offer_waits_until_the_fish_is_landed()
    {
        using var island = new TestIsland(sample: 5, configure: options => options with { PromotesOffers = true });
        var player = island.Player;
        player.Wait<SpotlightDialog>().CompleteWithDefault();
        player.RunFor(1);

        using (island.Get<ITidewoodGlobalsService>().Enter(TidewoodFlag.Reeling))
        {
            island.Wire.IsOpen = false;
            island.Wire.Cut();
            player.Until(() => !island.Get<INetworkService>().IsConnected.Current);
            island.Wire.IsOpen = true;
            player.Sleep(TimeSpan.FromHours(2));
            island.Connect();
            player.RunFor(3);
            Assert.Null(player.Find<SpotlightDialog>());
        }
        player.Wait<SpotlightDialog>();
    }
}
