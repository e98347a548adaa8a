namespace Kestrel.Tidewood.Game.Shop.Billing.Stores;

/// <summary>A purchase that the server looks up with a key, which the store gives for the server's token.</summary>
/// <param name="GetCollectionStoreId">From the collections token to that key.</param>
sealed record MicrosoftStoreReceipt(
    PurchasingPackage PurchasingPackage, string TransactionId, string PackageStoreId,
    Func<string, Task<string>> GetCollectionStoreId) : PurchasedPackage(PurchasingPackage, TransactionId);
