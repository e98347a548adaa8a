using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Shop.Billing;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>A purchase was cancelled, or has failed at the store or at the server.</summary>
public sealed record PaymentFailedEvent(PaymentError PaymentError) : IGameEvent;

/// <summary>The game's one way to the store. Offers are bought through <see cref="IPaymentOfferService"/>.</summary>
public interface IGamePaymentService
{
    string PaymentUserId { get; }

    /// <summary>No purchase is open at the store, and no receipt is being validated.</summary>
    bool IsReadyForNextPayment { get; }

    /// <summary>The products that the store is asked for when it starts. By default those of the design.</summary>
    void SetShopIdParts(IReadOnlyList<string> parts);

    /// <summary>After each login: starts the store, or tells it who plays now.</summary>
    void UpdatePaymentService(long playerId);

    /// <summary>True once the store has described its products; false if it keeps us waiting.</summary>
    Task<bool> AwaitInitializationSuccessAsync();

    /// <summary>Has the store report what was paid but never consumed, as soon as it is ready.</summary>
    void RequestPendingPayments();

    /// <summary>Whether the purchase was handed to the store.</summary>
    bool TryStartPurchasePackage(PaymentPackage package);

    /// <summary>A purchase is consumed once one of these has answered true. They are asked in this order.</summary>
    void AddValidationAsyncFunction(Func<PurchasedPackage, Task<bool>> validateAsync);

    bool TryGetPaymentPackage(string shopIdPart, [NotNullWhen(true)] out PaymentPackage? package);
}
