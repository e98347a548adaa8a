/*
 * Receives a plug-in's messages by name and raises the matching event. Failures and plain
 * confirmations are handled in Receive, while derived listeners pass messages with content to the
 * protected methods along with a function that reads them. Those parse the text, raise the success
 * event, or fall back to the failure event with the same text. Product descriptions are kept on
 * the way, so that later purchases can be matched to them.
 */
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>Turns a plug-in's messages into records. What can't be read is reported as the request's failure.</summary>
class CorePaymentsListener
{
    /// <summary>The buyer of purchases that name none.</summary>
    public string UserId { get; set; } = "";

    /// <summary>With the user id that counts from now on.</summary>
    public Action<string>? InitializeSuccessEvent { get; set; }

    public Action<string>? InitializationFailedEvent { get; set; }

    public Action<PaymentPackage[]>? ProductInfoReceivedSuccessEvent { get; set; }

    public Action<PaymentError>? ProductInfoReceivedFailedEvent { get; set; }

    public Action<List<PurchasedPackage>>? GetPendingPurchasesSuccessEvent { get; set; }

    /// <summary>
    /// Gets the message as it came; the subscriber turns it into an error.
    /// </summary>
    public Action<string>? GetPendingPurchasesFailedEvent { get; set; }

    public Action<PurchasedPackage>? PurchaseSuccessEvent { get; set; }

    public Action<string>? PurchaseFailedEvent { get; set; }

    public Action? ConsumeProductSucceededEvent { get; set; }

    public Action<string>? ConsumeProductFailedEvent { get; set; }

    /// <summary>What the store has described so far, by product id.</summary>
    protected Dictionary<string, PaymentPackage> PaymentPackages { get; } = [];

    /// <summary>Each store's listener adds its own messages of success.</summary>
    public virtual void Receive(string method, string text)
    {
        switch (method)
        {
            // The message's text isn't used: the id reported is the one set before the start.
            case "OnInitializationSuccess": InitializeSuccessEvent?.Invoke(UserId); break;
            case "OnInitializationFailed": InitializationFailedEvent?.Invoke(text); break;
            case "OnGetProductInfoFailed": ProductInfoReceivedFailedEvent?.Invoke(PaymentError.FromJson(text)); break;
            case "OnGetPendingPurchasesFailed": GetPendingPurchasesFailedEvent?.Invoke(text); break;
            case "OnPurchaseFailed": PurchaseFailedEvent?.Invoke(text); break;
            case "OnConsumeProductSuccess": ConsumeProductSucceededEvent?.Invoke(); break;
            case "OnConsumeProductFailed": ConsumeProductFailedEvent?.Invoke(text); break;
            default: Log.Warning<CorePaymentsListener>($"The store's message {method} is unknown."); break;
        }
    }

    protected void ReceiveProducts(string text, string key, Func<JsonObject, PaymentPackage> read)
    {
        // An empty list still counts as success, since only null means unreadable. The failure
        // goes through the virtual Receive, so an override sees it as well.
        if (Try(text, json => json.Children(key).ConvertAll(read.Invoke)) is { } products) Describe(products);
        else Receive("OnGetProductInfoFailed", text);
    }

    protected void Describe(List<PaymentPackage> products)
    {
        // Stored before the event, so its receivers can already buy or match these products. A
        // newer description replaces the older one, and products from earlier requests stay.
        foreach (var product in products) PaymentPackages[product.ProductIdentifier] = product;
        ProductInfoReceivedSuccessEvent?.Invoke([.. products]);
    }

    protected void ReceivePending(string text, Func<JsonObject, IEnumerable<PurchasedPackage>> read)
    {
        // ToList runs the reading inside Try. A lazy sequence would only fail later, where the
        // exception is no longer caught.
        if (Try(text, json => read(json).ToList()) is { } pending) GetPendingPurchasesSuccessEvent?.Invoke(pending);
        else GetPendingPurchasesFailedEvent?.Invoke(text);
    }

    protected void ReceivePurchase(string text, Func<JsonObject, PurchasedPackage> read)
    {
        // The event is raised outside Try, so a FormatException from a subscriber isn't mistaken
        // for an unreadable message.
        if (Try(text, read) is { } purchase) PurchaseSuccessEvent?.Invoke(purchase);
        else PurchaseFailedEvent?.Invoke(text);
    }

    /// <summary>A product that is no longer sold has no description, but its purchase still counts.</summary>
    protected PurchasingPackage RequestOf(string productId, string userId) =>
        new(PaymentPackages.GetValueOrDefault(productId) ?? new(productId), userId, UserId);

    /// <summary>
    /// Only a FormatException counts as unreadable; other exceptions reach the caller. The class
    /// constraint lets null stand for failure.
    /// </summary>
    static T? Try<T>(string text, Func<JsonObject, T> read) where T : class
    {
        try
        {
            return read(StoreJson.Parse(text));
        }
        catch (FormatException)
        {
            return null;
        }
    }
}
