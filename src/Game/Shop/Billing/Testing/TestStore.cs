using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Game.Shop.Billing.Testing;

enum TestPurchaseChoice { Cancel, Buy, Fail }

/// <summary>
/// Stands in for every store's plug-in. It takes no money and sends nothing off this machine. Like a real store it
/// keeps each purchase until that is consumed, so that none is lost when the game ends too early.
/// </summary>
/// <param name="findProduct">By product id.</param>
/// <param name="writePrice">From cents. Like a real store it writes prices in the player's language.</param>
/// <param name="askAsync">Lets the player decide on a purchase.</param>
sealed class TestStore(
    GameLoop loop, ISaveService saves, TimeProvider clock, Func<string, StoreProductType?> findProduct,
    Func<int, string> writePrice, Func<TestProduct, Task<TestPurchaseChoice>> askAsync) : IStorePlugin
{
    const int GeneralErrorCode = 6;

    static readonly Setting<TestPurchase[]> Unconsumed = new("TEST_STORE_PURCHASES", []);

    /// <summary>A purchase that no server takes is given back after this time.</summary>
    static readonly TimeSpan RefundAfter = TimeSpan.FromDays(3);

    readonly Dictionary<string, Action<string, string>> listeners = [];
    string listenerName = "";

    /// <summary>For tests: calls of these kinds fail.</summary>
    public HashSet<StoreCall> Fails { get; } = [];

    /// <summary>For tests: calls of these kinds get lost.</summary>
    public HashSet<StoreCall> Ignores { get; } = [];

    public IReadOnlyList<TestPurchase> Pending =>
        [.. saves.Get(Unconsumed).Where(purchase => clock.GetUtcNow() < purchase.Time + RefundAfter)];

    public void AddListener(string name, Action<string, string> receive) => listeners[name] = receive;

    public void Call(string className, string method, params string[] arguments)
    {
        if (StoreDialect.CallOf(method) is not { } call || Ignores.Contains(call)) return;
        if (call == StoreCall.Start) listenerName = arguments[0];
        Guard.InBackground(async () =>
        {
            // A plug-in never answers within the call.
            await loop.NextFrame();
            var dialect = StoreDialect.Of(className);
            var answer = Fails.Contains(call)
                ? Fail(dialect, call, arguments)
                : await RunAsync(dialect, call, arguments);
            if (answer is var (message, text)) listeners[listenerName](message, text);
        });
    }

    async Task<StoreMessage?> RunAsync(StoreDialect dialect, StoreCall call, string[] arguments)
    {
        switch (call)
        {
            case StoreCall.Start: return dialect.Started();
            case StoreCall.Describe:
                return dialect.Products(arguments[0].Split(',').Select(Find).OfType<TestProduct>());
            case StoreCall.ListPending: return dialect.Pending(Pending);
            case StoreCall.Buy: return await SellAsync(dialect, arguments);
            case StoreCall.GiveKey:
                return MicrosoftDialect.Key(arguments[1], TestReceipt.KeyOf(arguments[0], arguments[1]));
            default:
                Keep(Pending.Where(kept => !arguments.Contains(kept.Token) && !arguments.Contains(kept.Id)));
                return dialect.Consumed();
        }
    }

    async Task<StoreMessage> SellAsync(StoreDialect dialect, string[] arguments)
    {
        var (productId, userId) = dialect.ReadOrder(arguments);
        if (Find(productId) is not { } product)
            return dialect.Failed(StoreCall.Buy, new(PaymentErrorCode.ItemUnavailable));
        switch (await askAsync(product))
        {
            case TestPurchaseChoice.Buy:
                var purchase = new TestPurchase(new($"{Guid.NewGuid():N}", productId, userId), clock.GetUtcNow());
                Keep(Pending.Append(purchase));
                return dialect.Purchased(purchase);
            case TestPurchaseChoice.Fail: return Fail(dialect, StoreCall.Buy, arguments);
            default: return dialect.Failed(StoreCall.Buy, new(PaymentError.UserCanceledErrorCode, "Cancelled"));
        }
    }

    static StoreMessage Fail(StoreDialect dialect, StoreCall call, string[] arguments)
    {
        if (call == StoreCall.GiveKey) return MicrosoftDialect.Key(arguments[1], "");
        return dialect.Failed(call, new(GeneralErrorCode, "The test store was told to fail")
        {
            MetaData = call == StoreCall.Consume ? arguments[0] : "",
        });
    }

    TestProduct? Find(string productId) =>
        findProduct(productId) is { Cents: var cents } ? new(productId, cents, writePrice(cents)) : null;

    void Keep(IEnumerable<TestPurchase> purchases)
    {
        saves.Set(Unconsumed, [.. purchases]);
        saves.Save();
    }
}
