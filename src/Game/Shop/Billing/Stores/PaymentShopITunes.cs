/*
 * Sells through StoreKit. Products arrive as one list, from which the readable entries are kept
 * and the corrupted ones reported together. Purchases arrive as lists of transactions, each
 * handled by its state, and whole lists are dropped while no products are known. Purchase failures
 * are passed on as text, and those that have a PaymentError as its JSON, which keeps code and
 * metadata together.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing.Stores;

sealed class PaymentShopITunes(IStorePlugin plugin, GameLoop loop)
    : APaymentShop<StoreKitTransaction>(new PluginStoreIab(plugin, ClassName), new CorePaymentsITunesListener(), loop)
{
    public const string ClassName = "StoreKitBinding";

    public override string StoreId => "itunes";

    protected override string CreatePurchaseReceipt(StoreKitTransaction purchase) => new JsonObject
    {
        ["productIdentifier"] = purchase.ProductIdentifier,
        ["transactionIdentifier"] = purchase.TransactionId,
        ["currency"] = purchase.PurchasingPackage.PaymentPackage.CurrencyCode,
        ["status"] = 0,
        ["userId"] = purchase.UserId,
        ["receiptData"] = purchase.Receipt,
        ["date"] = purchase.Date,
    }.ToBase64();
}

/// <summary>Fresh, unfinished and failed purchases all arrive as updates of transactions.</summary>
sealed class CorePaymentsITunesListener : CorePaymentsListener
{
    /// <summary>
    /// An int, because the constructor that takes a description of its own wants the bare code. The
    /// one that takes the enum makes the description from the code's name.
    /// </summary>
    const int Undefined = (int)PaymentErrorCode.ErrorCodeUndefined;

    public Action? RestoreTransactionsFinishedEvent { get; set; }

    public Action<string>? RestoreTransactionsFailedEvent { get; set; }

    public override void Receive(string method, string text)
    {
        switch (method)
        {
            case "OnProductListReceived": ReceiveProductList(text); break;
            case "OnTransactionUpdated": ReceiveTransactions(text); break;
            // Removal needs no reaction, but without this case the message would go to the base
            // class.
            case "OnTransactionsRemoved": break;
            case "OnRestoreTransactionsFinished": RestoreTransactionsFinishedEvent?.Invoke(); break;
            case "OnRestoreTransactionsFailed": RestoreTransactionsFailedEvent?.Invoke(text); break;
            default: base.Receive(method, text); break;
        }
    }

    void ReceiveProductList(string text)
    {
        if (StoreJson.Read(text) is not { } json)
        {
            // Text that is no JSON object is handed to the base class as if the plug-in had sent
            // OnGetProductInfoFailed.
            base.Receive("OnGetProductInfoFailed", text);
            return;
        }
        List<PaymentPackage> products = [];
        List<string> corrupted = [];
        // A missing list counts as empty, and entries that are no objects are passed over
        // unreported. The try stands inside the loop so that one bad product does not cost the
        // others: of three entries with one lacking its price, two are kept and one is reported.
        foreach (var entry in (json["products"] as JsonArray ?? []).OfType<JsonObject>())
            try
            {
                products.Add(ReadProduct(entry));
            }
            catch (FormatException)
            {
                // Read with Optional, since the id may be the very field that is missing; Text
                // would throw again here.
                corrupted.Add(entry.Optional("productId"));
            }
        // The good products go out first, even if there are none, so one answer can lead to both a
        // list and a failure.
        Describe(products);
        if (corrupted.Count > 0)
            ProductInfoReceivedFailedEvent?.Invoke(new(Undefined, "Corrupted Products", string.Join(", ", corrupted)));
    }

    /// <summary>Those that come before the products stay unfinished, and come again when they are asked for.</summary>
    void ReceiveTransactions(string text)
    {
        if (PaymentPackages.Count == 0) return;
        if (StoreJson.Read(text)?["transactions"] is not JsonArray transactions)
        {
            PurchaseFailedEvent?.Invoke(text);
            return;
        }
        foreach (var entry in transactions)
            try
            {
                // An entry that is no object is replaced by an empty one, whose missing
                // productIdentifier throws. It is thus reported as a failed purchase like other
                // unreadable entries, and the loop goes on to the next.
                Handle(ReadTransaction(entry as JsonObject ?? []));
            }
            catch (FormatException unreadable)
            {
                PurchaseFailedEvent?.Invoke(unreadable.Message);
            }
    }

    void Handle(StoreKitTransaction transaction)
    {
        switch (transaction.State)
        {
            // No event is raised for these. StoreKit sends another update once a purchase under
            // way has an outcome.
            case TransactionState.Purchasing or TransactionState.Restored: break;
            case TransactionState.Purchased: PurchaseSuccessEvent?.Invoke(transaction); break;
            case TransactionState.Failed:
                // Without details from the store this is code -69 with the description
                // "ERROR_CODE_UNDEFINED". It has no metadata, so only the first of the two events
                // below is raised.
                var error = transaction.PaymentError ?? new(PaymentErrorCode.ErrorCodeUndefined);
                PurchaseFailedEvent?.Invoke(error.ToJsonString());
                // Metadata comes with a failed consumption and holds the parameter for another
                // try, so such a failure is reported to both events.
                if (error.TryGetMetaData(out _)) ConsumeProductFailedEvent?.Invoke(error.ToJsonString());
                break;
            default:
                const string Invalid = "[HandleTransactionUpdatedEvent] Invalid TransactionState";
                PurchaseFailedEvent?.Invoke(
                    new PaymentError(Undefined, Invalid, transaction.ProductIdentifier).ToJsonString());
                break;
        }
    }

    static StoreKitProduct ReadProduct(JsonObject json) =>
        new(json.Text("productId"), json.Optional("value"), json.Optional("price_currency_symbol"))
        {
            PriceFormatted = json.Text("price"),
            CurrencyCode = json.Optional("price_currency_code"),
            Title = json.Optional("title"),
            Description = json.Optional("description"),
        };

    /// <summary>
    /// The original transaction is read by this same method, so it needs a product id and a state
    /// too, and a fault in it makes the whole entry unreadable. The error is turned back into text
    /// because FromJson takes text; it keeps that text, and ToJsonString later returns it
    /// unchanged.
    /// </summary>
    StoreKitTransaction ReadTransaction(JsonObject json) => new(
        RequestOf(json.Text("productIdentifier"), json.Optional("userId")), json.Optional("transactionIdentifier"),
        ReadState(json.Text("transactionState")), json.Optional("receipt"), json.Optional("transactionDate"),
        json["originalTransaction"] is JsonObject original ? ReadTransaction(original) : null,
        json["error"] is JsonObject error ? PaymentError.FromJson(error.ToJsonString()) : null);

    /// <summary>
    /// The pattern wants exactly one character, so "1" gives Purchased, while "5", "01" and an
    /// empty text throw.
    /// </summary>
    static TransactionState ReadState(string text) => text is [>= '0' and <= '4' and var digit]
        ? (TransactionState)(digit - '0')
        : throw new FormatException($"State '{text}' is not assigned to anything");
}

/// <param name="PriceValue">A plain number, with a point or a comma.</param>
sealed record StoreKitProduct(string ProductIdentifier, string PriceValue, string CurrencySymbol)
    : PaymentPackage(ProductIdentifier)
{
    /// <summary>
    /// "4,99" becomes "4.99" and parses. NumberStyles.Float allows no thousands separators, so
    /// "1,200.50" turns into "1.200.50" and fails, as does an empty value; the formatted price is
    /// tried then.
    /// </summary>
    public override bool TryGetPriceAsFloat(out float price) =>
        float.TryParse(PriceValue.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out price)
        || base.TryGetPriceAsFloat(out price);

    protected override string Describe() => $"{base.Describe()}PriceValue: {PriceValue}";
}

/// <summary>
/// ReadState casts the plug-in's digit straight to this type, so the order is part of the format: 0
/// is Purchasing and 4 is Deferred. A new state also needs a wider range there.
/// </summary>
enum TransactionState { Purchasing, Purchased, Failed, Restored, Deferred }

sealed record StoreKitTransaction(
    PurchasingPackage PurchasingPackage, string TransactionId, TransactionState State, string Receipt, string Date,
    StoreKitTransaction? OriginalTransaction, PaymentError? PaymentError)
    : PurchasedPackage(PurchasingPackage, TransactionId)
{
    /// <summary>
    /// A transaction that came without an original counts as its own. Only one step is taken: an
    /// original of the original is not looked at.
    /// </summary>
    public string OriginalTransactionId => OriginalTransaction?.TransactionId ?? TransactionId;
}
