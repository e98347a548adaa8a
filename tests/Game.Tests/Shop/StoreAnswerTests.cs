/*
 * Checks how the billing services turn the messages of different stores into purchases and
 * failures. One test buys a package at each kind of store through a simulated plugin, has the real
 * server accept the receipt, and only then consumes the purchase. The other sends raw text to a
 * store through ScriptedPlugin and compares everything that follows with one line of words. Both
 * get their store from PaymentServiceFactory and listen to its events, which have to be attached
 * before the plugin speaks.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Shop.Billing;
using Kestrel.Tidewood.Game.Shop.Billing.Stores;
using Kestrel.Tidewood.Game.Shop.Billing.Testing;
using Kestrel.Tidewood.Game.Shop.Offers;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Shop;

public sealed class StoreAnswerTests
{
    const string Product = "package_any_1_usd99";

    /// <summary>The server, too, must find the purchase in each store's receipt.</summary>
    [Fact]
    public void Each_store_sells_in_its_own_words()
    {
        using var island = new TestIsland();
        var player = island.Get<IPlayerService>().PlayerId.Current;
        var gems = island.Options.Design.Offers["gems"].Id.Value;
        foreach (var kind in Enum.GetValues<Store>().Except([Store.NoStore]))
        {
            // The simulated store charges 99 cents and its customer agrees to buy, so the price
            // read from the purchase below has to be .99.
            var plugin = new TestStore(
                island.Loop, new SaveService(""), island.Server.Time, _ => new() { Cents = 99 }, _ => "$0,99",
                _ => Task.FromResult(TestPurchaseChoice.Buy));
            var store = PaymentServiceFactory.Create(
                kind, plugin, island.Loop, island.Server.Time, () => new([new(Product, .99f)]));
            // The consume action is kept and not called at once. The purchase thereby stays
            // unfinished, which the second report below depends on.
            List<(PurchasedPackage Purchase, Action Consume)> reported = [];
            store.OnInAppPackagePurchased += (purchase, consume) => reported.Add((purchase, consume));
            // Each step starts in the callback of the one before: initialization names the user,
            // the request brings the product, and only then can it be bought. An error on the way
            // fails the test.
            store.Initialize($"{player}", user => store.RequestPaymentPackages(
                [Product], products => store.PurchasePackage(new(products[0], user, user)), Fail), Assert.Fail);
            island.Player.Until(() => reported.Count == 1, what: $"the purchase at {kind}");
            var (bought, consume) = reported[0];
            Assert.True(bought.PurchasingPackage.PaymentPackage.TryGetPriceAsFloat(out var price) && price == .99f);

            // Asking for unfinished purchases reports the unconsumed one again, with the same
            // receipt. The local store does not repeat it, so its count stays at 1.
            store.CheckForUnfinishedTransactions();
            island.Player.RunFor(.1);
            Assert.Equal(kind == Store.Local ? 1 : 2, reported.Count);
            Assert.Equal(bought.ReceiptBase64, reported[^1].Purchase.ReceiptBase64);
            // The server is told of the player, the offer and the amount 1 under the user and
            // product before the purchase is sent. These must match what CreateRequestAsync is
            // given.
            island.Ask(new UpdatePaymentPreferenceRequest
            {
                PaymentPreferenceKey = $"{bought.UserId}_{Product}", PaymentPreferenceValue = $"{player}_{gems}_1",
            });
            var request = island.Finish(island.Get<OfferCheckout>().CreateRequestAsync(bought, new(player, gems, 1)));
            // The island plays at one platform while the loop goes through the stores, so the
            // request is marked with the platform of the store that issued the receipt.
            request.Platform = kind.GetPlatformType();
            island.Ask(request);
            // Consumption comes last, after the server has answered, and it empties the plugin's
            // list of pending purchases.
            consume();
            island.Player.Until(() => plugin.Pending.Count == 0, what: $"the consumption at {kind}");
        }

        static void Fail(PaymentError error) => Assert.Fail(error.ToPrettyString());
    }

    /// <summary>
    /// The expected text lists results and plugin calls in order. In "bought 9 by 5", 9 is the
    /// transaction and 5 the user from the initialization. An error code that the store sends is
    /// passed on, as in "failed 1", while text that cannot be read ends in -7. A purchase with an
    /// empty token is still reported, and then fails to be consumed. In the last case five
    /// transactions give four results, because one of them is passed over in silence.
    /// </summary>
    [Theory]
    [InlineData("GooglePlay", "OnPurchaseSuccess", "<html>", "failed -7")]
    [InlineData("GooglePlay", "OnPurchaseSuccess", """{"productId":{}}""", "failed -7")]
    [InlineData("GooglePlay", "OnPurchaseFailed", """{"errorCode":"1"}""", "failed 1")]
    [InlineData("GooglePlay", "OnPurchaseFailed", """{"errorCode":"x"}""", "failed 0")]
    [InlineData("GooglePlay", "OnPurchaseFailed", """{"errorCode":"1","errorCode":"2"}""", "failed -7")]
    [InlineData("GooglePlay", "OnGetProductInfoSuccess", """{"details":[1]}""", "no products -7")]
    [InlineData("GooglePlay", "OnGetPendingPurchasesSuccess", "[]", "failed -7")]
    [InlineData("GooglePlay", "OnGetPendingPurchasesSuccess",
        """{"purchases":[{"productId":"sub_old","orderId":"9","signedData":"d","purchaseToken":"t"}]}""",
        "subscribed 9 by 5, AcknowledgeToken t")]
    [InlineData("GooglePlay", "OnPurchaseSuccess",
        """{"productId":"a","orderId":9,"signedData":"d","purchaseToken":""}""",
        "bought 9 by 5, not consumed -7")]
    [InlineData("GooglePlay", "OnConsumeProductFailed", """{"errorCode":"6"}""", "not consumed 6")]
    [InlineData("GooglePlay", "OnConsumeProductFailed", """{"metaData":"t"}""", "")] // It is tried again.
    [InlineData("Amazon", "OnGetPendingPurchasesSuccess", """{"RECEIPTS":[{"sku":"a","receiptId":"9"}]}""",
        "bought 9 by 5, consumeProduct 9")]
    [InlineData("Amazon", "OnPurchaseSuccess", """{"userData":{}}""", "failed -7")]
    [InlineData("Huawei", "OnPurchaseSuccess", """{"purchaseData":"{"}""", "failed -7")]
    [InlineData("Huawei", "OnPurchaseFailed", """{"errorDescription":"\ud800"}""", "failed -7")]
    [InlineData("Microsoft", "OnGetProductInfoSuccess",
        """{"details":[{"productId":"a","storeId":"b","price":"$1","productKind":"Sweets"}]}""", "no products -7")]
    [InlineData("Samsung", "OnPayment",
        """{"errorInfo":{"errorCode":0},"results":{"mItemId":"a","mPurchaseId":"9","mPassThroughParam":"Nw=="}}""",
        "bought 9 by 7, consumePurchasedItems 9")]
    [InlineData("Samsung", "OnPayment", """{"errorInfo":{"errorCode":-1003,"errorString":"no"}}""", "failed -1003")]
    [InlineData("Samsung", "OnGetProductsDetails", """{"errorInfo":{"errorCode":"x"}}""", "no products -7")]
    [InlineData("Samsung", "OnPayment", """{"results":{"mItemId":"a","mPurchaseId":"9","mPassThroughParam":"?"}}""",
        "failed -7")]
    [InlineData("ITunes", "OnProductListReceived",
        """{"products":[{"productId":"a","price":"$1"},{"productId":"b"}]}""",
        "products a, no products -69")]
    [InlineData("ITunes", "OnTransactionUpdated",
        """
        {"transactions":[{"productIdentifier":"a","transactionState":"0"},
        {"productIdentifier":"a","transactionState":"7"},
        {"productIdentifier":"a","transactionState":"2","error":{"errorCode":"1"}},
        {"productIdentifier":"a","transactionState":"4"},
        {"productIdentifier":"a","transactionState":"1","transactionIdentifier":"9"}]}
        """,
        "failed -7, failed 1, failed -69, bought 9 by 5, consumeProduct 9")]
    public void Whatever_a_store_says_is_a_result_or_a_failure(string kind, string method, string text, string expected)
    {
        var outer = SynchronizationContext.Current;
        using var loop = new GameLoop();
        using var quiet = Log.To(_ => { });
        var plugin = new ScriptedPlugin();
        var store = PaymentServiceFactory.Create(
            Enum.Parse<Store>(kind), plugin, loop, TimeProvider.System, () => new([]));
        // Events and plugin calls go into the same list, so the comparison also covers their
        // order.
        var heard = plugin.Heard;
        store.OnInAppPackagePurchased += (purchase, consume) => Take("bought", purchase, consume);
        store.OnSubscriptionPurchased += (purchase, consume) => Take("subscribed", purchase, consume);
        store.OnPurchaseFailed += error => heard.Add($"failed {error.ErrorCode}");
        store.OnConsumeProductFailed += error => heard.Add($"not consumed {error.ErrorCode}");
        store.Initialize("5", _ => { }, Assert.Fail);
        // Send reaches the store only after it has called AddListener; before that it does
        // nothing.
        plugin.Send("OnInitializationSuccess", "5");
        store.RequestPaymentPackages(["a"],
            products => heard.Add($"products {string.Join(' ', products.Select(each => each.ProductIdentifier))}"),
            error => heard.Add($"no products {error.ErrorCode}"));
        // The ITunes cases begin with product "a" already received, which is the product that
        // their transactions name.
        if (kind == "ITunes") plugin.Send("OnProductListReceived", """{"products":[{"productId":"a","price":"$1"}]}""");
        // Drops what the preparation has caused, so that only the reaction to the one message
        // below is compared.
        heard.Clear();

        plugin.Send(method, text);

        // The context from before the loop is put back ahead of the assertion, so that a failed
        // comparison does not leave the disposed loop's context behind.
        SynchronizationContext.SetSynchronizationContext(outer);
        Assert.Equal(expected, string.Join(", ", heard));

        // The purchase is noted before it is consumed, so "bought" stands ahead of the plugin call
        // or the failure that consuming brings about.
        void Take(string verb, PurchasedPackage purchase, Action consume)
        {
            heard.Add($"{verb} {purchase.TransactionId} by {purchase.UserId}");
            consume();
        }
    }

    sealed class ScriptedPlugin : IStorePlugin
    {
        public List<string> Heard { get; } = [];

        public Action<string, string> Send { get; private set; } = (_, _) => { };

        /// <summary>
        /// The store's receiver becomes Send, which lets the test speak as the plugin. A later
        /// listener would replace an earlier one, whatever its name.
        /// </summary>
        public void AddListener(string name, Action<string, string> receive) => Send = receive;

        /// <summary>
        /// Calls are recorded and never answered. The class name is left out, and a call without
        /// arguments leaves a space after the method's name.
        /// </summary>
        public void Call(string className, string method, params string[] arguments) =>
            Heard.Add($"{method} {string.Join(' ', arguments)}");
    }
}
