using System.Globalization;
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Shop.Billing.Stores;

/// <summary>Sells from a list at once, without a plug-in and without asking. It remembers no purchase.</summary>
sealed class PaymentShopLocal(LocalPaymentPackagesList packages, GameLoop loop, TimeProvider clock)
    : APaymentShop<LocalShopTransaction>(new LocalIab(packages, clock), new(), loop)
{
    public override string StoreId => "local";

    protected override string CreatePurchaseReceipt(LocalShopTransaction purchase) => new JsonObject
    {
        ["product_identifier"] = purchase.ProductIdentifier,
        ["transaction_id"] = purchase.TransactionId,
        ["date"] = purchase.Date,
        ["currency"] = purchase.PurchasingPackage.PaymentPackage.CurrencyCode,
        ["price"] = purchase.PurchasingPackage.PaymentPackage.PriceFormatted,
        ["user_id"] = purchase.UserId,
    }.ToBase64();
}

sealed class LocalIab(LocalPaymentPackagesList list, TimeProvider clock) : AStoreIab
{
    CorePaymentsListener listener = new();

    public override void Initialize(CorePaymentsListener newListener)
    {
        listener = newListener;
        if (list.IsEnabled) listener.InitializeSuccessEvent?.Invoke(listener.UserId);
        else listener.InitializationFailedEvent?.Invoke($"Local Shop is Disabled in {list.GetType().FullName}");
    }

    public override void GetProductData(IReadOnlyList<string> productIds) =>
        listener.ProductInfoReceivedSuccessEvent?.Invoke([.. productIds.Select(Describe).OfType<PaymentPackage>()]);

    public override void RequestPendingPurchases() { }

    public override void Purchase(PurchasingPackage package)
    {
        var name = package.PaymentPackage.ProductIdentifier;
        var sold = Find(name) ?? new(name, PaymentExecution: PaymentExecutions.ItemUnavailable);
        var execution = sold.PaymentExecution;
        var now = clock.GetLocalNow().DateTime;
        if (!sold.IsForceFail)
            listener.PurchaseSuccessEvent?.Invoke(new LocalShopTransaction(
                package, $"{now.Ticks}", now.ToString("R", CultureInfo.InvariantCulture)));
        else listener.PurchaseFailedEvent?.Invoke(new PaymentError(CodeOf(execution), $"{execution}", name).ToString());
    }

    public override void ConsumeProduct(string parameter) { }

    LocalPaymentPackage? Find(string name) => list.Packages.FirstOrDefault(package => package.PackageName == name);

    PaymentPackage? Describe(string name, int index)
    {
        if (Find(name) is { } package)
            return package with
            {
                Title = $"Package {index}: {name}",
                Description = $"Package description {index}: {name}",
                CurrencyCode = "USD",
                PriceFormatted = FormattableString.Invariant($"${package.DisplayPrice}"),
            };
        Log.Warning<LocalIab>($"Package with name: {name} isn't present in local payment packages list");
        return null;
    }

    static int CodeOf(PaymentExecutions execution) => execution switch
    {
        PaymentExecutions.UserCanceled => PaymentError.UserCanceledErrorCode,
        PaymentExecutions.ItemUnavailable => PaymentError.ItemUnavailable,
        PaymentExecutions.ItemAlreadyOwned => PaymentError.ItemAlreadyOwned,
        _ => (int)PaymentErrorCode.ErrorCodeUndefined,
    };
}

sealed record LocalPaymentPackagesList(IReadOnlyList<LocalPaymentPackage> Packages, bool IsEnabled = true);

enum PaymentExecutions { PassAlways, FailAlways, UserCanceled, ItemUnavailable, ItemAlreadyOwned }

sealed record LocalPaymentPackage(
    string PackageName, float DisplayPrice = 9.99f, PaymentExecutions PaymentExecution = default)
    : PaymentPackage(PackageName)
{
    public bool IsForceFail => PaymentExecution != PaymentExecutions.PassAlways;
}

sealed record LocalShopTransaction(PurchasingPackage PurchasingPackage, string TransactionId, string Date)
    : PurchasedPackage(PurchasingPackage, TransactionId);
