using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Shop.Billing.Testing;
using Kestrel.Tidewood.Game.Shop.Payments;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Shop;

/// <summary>The road of a purchase, from the offer through the store and the server to the player's gems.</summary>
public sealed class PurchaseTests
{
    const int Pouch = 2, GemsInPouch = 220;

    public enum Crash { AtTheStore, BeforeTheServerHears, BeforeTheAnswer, BeforeConsuming, BeforeClaiming }

    [Fact]
    public void A_purchase_is_paid_out_and_then_consumed()
    {
        using var island = new TestIsland(oldWorld: true);
        var before = island.Amount("gems");
        OfferPurchaseValidatedEvent? validated = null;
        island.Events.AddListener<OfferPurchaseValidatedEvent>(purchase => validated = purchase);

        Choose(island, OpenStore(island), "testStore.buy");
        Collect(island);

        Assert.Equal(before + GemsInPouch, island.Amount("gems"));
        Assert.Empty(island.Get<TestStore>().Pending);
        Assert.Equal(1, validated?.LifetimePurchaseAmount);
        Assert.EndsWith("usd499", validated?.PurchasedPackage.ProductIdentifier);
        Assert.True(island.Get<IPlayerService>().IsPlayerPayUser);
    }

    [Theory]
    [InlineData("testStore.cancel", 0)]
    [InlineData("testStore.fail", 1)]
    public void A_purchase_that_the_store_doesnt_make_is_explained_and_blocks_no_other(string button, int errors)
    {
        using var island = new TestIsland();
        var before = island.Amount("gems");

        Choose(island, OpenStore(island), button);
        island.Player.Wait<View>(view => view is GenericConfirmationDialog or SingleButtonDialog).CompleteWithDefault();

        Assert.Equal(before, island.Amount("gems"));
        Assert.Equal(errors, island.Errors.Count);
        island.Errors.Clear();
        OpenStore(island);
    }

    [Fact]
    public void A_refused_receipt_stays_at_the_store_and_pays_when_it_is_taken()
    {
        using var island = new TestIsland(sample: 3);
        var before = island.Amount("gems");
        var panel = OpenStore(island, "newcomersParcel", variant: 1);
        var parcel = island.Options.Design.Offers["newcomersParcel"];
        // The same parcel is bought on another machine meanwhile, and there is only one for each player.
        var player = island.Get<IPlayerService>().PlayerId.Current;
        island.Ask(new ValidatePaymentRequest
        {
            PlayerId = player, OfferId = parcel.Id.Value, OfferSpecificationId = 1, Platform = PlatformType.Huawei,
            PaymentReceipt = new TestReceipt("other", "package__1_usd199", $"{player}").ToToken(),
        });
        panel.Complete(TestPurchaseChoice.Buy);
        island.Player.Until(() => !island.Errors.IsEmpty);
        island.Player.Wait<SingleButtonDialog>().CompleteWithDefault();
        island.Errors.Clear();
        Collect(island);
        Assert.Single(island.Get<TestStore>().Pending);

        island.Ask(new UpdatePurchaseCheatRequest { RemoveAll = true });
        island.Get<IGamePaymentService>().RequestPendingPayments();
        Collect(island);

        Assert.Empty(island.Get<TestStore>().Pending);
        Assert.Equal(before + 2 * parcel.Specifications[0].Rewards[0].Amount, island.Amount("gems"));
    }

    [Fact]
    public void A_world_that_takes_no_test_purchases_says_so_once()
    {
        using var island = new TestIsland();
        var panel = OpenStore(island);
        island.Wire.RefuseNextCommand(
            CommandCode.ValidatePayment, StatusCode.InvalidPaymentTestPlatformNotAllowed);

        panel.Complete(TestPurchaseChoice.Buy);

        island.Player.Wait<SingleButtonDialog>().CompleteWithDefault();
        Assert.Empty(island.Get<TestStore>().Pending);
    }

    [Fact]
    public void A_purchase_that_is_reported_again_and_again_pays_once()
    {
        using var island = new TestIsland();
        var before = island.Amount("gems");
        var store = island.Get<TestStore>();
        store.Fails.Add(StoreCall.Consume);
        Choose(island, OpenStore(island), "testStore.buy");
        Collect(island);

        island.Get<IGamePaymentService>().RequestPendingPayments();
        island.Get<IGamePaymentService>().RequestPendingPayments();
        island.Player.RunFor(1);
        Assert.Contains(island.Lines, line => line.Contains("is already validating"));
        store.Fails.Clear();
        island.Player.Sleep(TimeSpan.FromSeconds(30));
        island.Player.Until(() => store.Pending.Count == 0);

        Assert.Null(island.Player.Find<ShopPayoutDialog>());
        Assert.Equal(before + GemsInPouch, island.Amount("gems"));
    }

    [Theory]
    [InlineData(Crash.AtTheStore, 0)]
    [InlineData(Crash.BeforeTheServerHears, GemsInPouch)]
    [InlineData(Crash.BeforeTheAnswer, GemsInPouch)]
    [InlineData(Crash.BeforeConsuming, GemsInPouch)]
    [InlineData(Crash.BeforeClaiming, GemsInPouch)]
    public void What_was_paid_before_a_crash_arrives_once_after_the_next_start(Crash moment, int gems)
    {
        using var world = new TestIsland(connects: false);
        var folder = world.Options.Folders!.Data;
        var (running, left) = (Path.Combine(folder, "running.json"), Path.Combine(folder, "left.json"));
        long before;
        using (var crashing = Start(running))
        {
            before = crashing.Amount("gems");
            PlayUntil(crashing, moment);
            // Only what is on the disk at this moment survives.
            File.Copy(running, left);
            crashing.Errors.Clear();
        }

        using var island = Start(left);
        if (gems > 0) Collect(island);
        island.Player.Until(() => island.Get<TestStore>().Pending.Count == 0);
        island.Player.RunFor(1);

        Assert.Null(island.Player.Find<ShopPayoutDialog>());
        Assert.Equal(before + gems, island.Amount("gems"));

        TestIsland Start(string settings) => new(guestOf: world, configure: options => options with
        {
            Settings = new SaveService(settings), Secrets = new(Path.Combine(folder, "buyer.json")),
        });
    }

    [Fact]
    public void A_silent_store_keeps_nobody_waiting_and_is_asked_again()
    {
        using var island = new TestIsland(connects: false);
        var (store, offers) = (island.Get<TestStore>(), island.Get<IPaymentOfferService>());
        store.Ignores.Add(StoreCall.Describe);
        island.Connect();
        island.Player.Until(() => offers.IsInitialized);
        Assert.Empty(offers.GetAllActiveOffers());

        store.Ignores.Clear();
        store.Ignores.Add(StoreCall.Buy);
        island.Player.Sleep(TimeSpan.FromSeconds(GamePaymentService.RetryInitSeconds));
        island.Player.Until(() => offers.GetAllActiveOffers().Count > 0);
        offers.PurchaseOffer(offers.GetAllActiveOffers()[0]);
        Assert.False(island.Get<IGamePaymentService>().IsReadyForNextPayment);
        island.Player.Sleep(TimeSpan.FromSeconds(GamePaymentService.PurchaseTimeout));

        island.Player.Until(() => island.Get<IGamePaymentService>().IsReadyForNextPayment);
        Assert.Contains("didn't answer", Assert.Single(island.Errors));
        island.Errors.Clear();
    }

    static void PlayUntil(TestIsland island, Crash moment)
    {
        var store = island.Get<TestStore>();
        var panel = OpenStore(island);
        if (moment == Crash.AtTheStore) return;
        if (moment == Crash.BeforeTheServerHears)
        {
            island.Wire.IsOpen = false;
            island.Wire.Cut();
        }
        if (moment == Crash.BeforeConsuming) store.Ignores.Add(StoreCall.Consume);
        island.Wire.IsSilent = moment == Crash.BeforeTheAnswer;
        island.Player.WaitsForOutsideWork = moment > Crash.BeforeTheAnswer;
        panel.Complete(TestPurchaseChoice.Buy);
        island.Player.Until(() => moment switch
        {
            Crash.BeforeTheServerHears => store.Pending.Count == 1,
            Crash.BeforeTheAnswer => island.Wire.HoldsAnswer(),
            _ => island.Player.Find<ShopPayoutDialog>() is not null
                && store.Pending.Count == (moment == Crash.BeforeConsuming ? 1 : 0),
        });
    }

    static TestPurchaseDialog OpenStore(TestIsland island, string offer = "gems", int variant = Pouch)
    {
        var offers = island.Get<IPaymentOfferService>();
        island.Player.Until(() => offers.IsInitialized);
        offers.TryGetCachedOrCreateOfferPackage(island.Options.Design.Offers[offer].Id.Value, variant, out var package);
        offers.PurchaseOffer(package!);
        return island.Player.Wait<TestPurchaseDialog>(panel => !panel.Ended.IsCompleted);
    }

    static void Choose(TestIsland island, TestPurchaseDialog panel, string text) =>
        island.Player.Click(panel.FindControl(text)!);

    static void Collect(TestIsland island)
    {
        var payout = island.Player.Wait<ShopPayoutDialog>(dialog => !dialog.Ended.IsCompleted);
        island.Player.Click(payout.FindControl("payout.collect")!);
        island.Player.RunFor(1);
    }
}
