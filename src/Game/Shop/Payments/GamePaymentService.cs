/*
 * Runs purchases from the start of the store to consumption. UpdatePaymentService starts the
 * store, OnStarted asks for the products, and OnProductsReceived fills the package table,
 * subscribes to the store's events and completes productsReceived, on which other methods wait.
 * TryStartPurchasePackage then hands a package to the store, which answers through OnPurchased or
 * OnPurchaseFailed. A purchase has to pass one of the functions from AddValidationAsyncFunction to
 * count as validated, so they must be registered before purchases arrive. One timer repeats a
 * start that got no products, another ends a purchase that got no answer.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Shop.Billing;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Payments;

/// <summary>The store has described its products, perhaps long after the start.</summary>
sealed record StoreProductsReceivedEvent : IGameEvent;

/// <summary>Starts the store, lets one purchase run at a time, and consumes each once it is validated.</summary>
/// <param name="connect">Called after the first login.</param>
sealed class GamePaymentService(Func<IPaymentService> connect) : GameService, IGamePaymentService
{
    public const int RetryInitSeconds = 120, ProductsTimeout = 10, PurchaseTimeout = 600;

    readonly Dictionary<string, PaymentPackage> paymentPackagesById = [];
    /// <summary>
    /// Completes with the first product list and stays completed, so it also tells whether the
    /// store's events are already subscribed.
    /// </summary>
    readonly TaskCompletionSource productsReceived = new();
    readonly List<Func<PurchasedPackage, Task<bool>>> validations = [];
    /// <summary>
    /// Transaction ids between OnPurchased and the end of ValidateAsync; they keep a purchase
    /// reported twice from being validated twice at once.
    /// </summary>
    readonly HashSet<string> validationInProgress = [];
    IReadOnlyList<string>? shopIdParts;
    bool isPaymentServiceInitialized, purchaseInProgress, didShowPaymentCancelledDialogForPurchase;

    /// <summary>A store that stays away would otherwise fill the log.</summary>
    int initFailuresToLog = 1;

    public string PaymentUserId { get; private set; } = "";

    public bool IsReadyForNextPayment => !purchaseInProgress && validationInProgress.Count == 0;

    IPaymentService Store => field ??= connect();

    ITimerService Timers => Get<ITimerService>();

    GamePaymentErrorHandler Errors => field ??= new(Stage.Tools);

    DefaultTimer RetryInitTimer => field ??= new(StartStore, 0, "InitializePaymentService");

    DefaultTimer PurchaseTimer => field ??= new(
        () => OnPurchaseFailed(new(PaymentErrorCode.ErrorCodeUndefined, "The store didn't answer.")), 0, "Purchase");

    public void SetShopIdParts(IReadOnlyList<string> parts) => shopIdParts = parts;

    public void UpdatePaymentService(long playerId)
    {
        PaymentUserId = playerId.ToString(CultureInfo.InvariantCulture);
        if (isPaymentServiceInitialized) PaymentUserId = Store.SetNewPaymentUserId(PaymentUserId);
        else StartStore();
    }

    /// <summary>
    /// False means the products aren't there yet, not that the start was given up: they may still
    /// arrive later.
    /// </summary>
    public async Task<bool> AwaitInitializationSuccessAsync()
    {
        var limit = Loop.Now + ProductsTimeout;
        await Loop.Until(() => productsReceived.Task.IsCompleted || Loop.Now >= limit);
        return productsReceived.Task.IsCompleted;
    }

    public void RequestPendingPayments() => Guard.InBackground(async () =>
    {
        // OnProductsReceived subscribes before it completes this task, so the purchases the store
        // now reports find a listener. The wait has no limit.
        await productsReceived.Task;
        Store.CheckForUnfinishedTransactions();
    });

    public bool TryStartPurchasePackage(PaymentPackage package)
    {
        didShowPaymentCancelledDialogForPurchase = false;
        if (!isPaymentServiceInitialized) Errors.OnPaymentNotInitialized();
        else if (purchaseInProgress) Errors.OnPaymentInProgress();
        else
        {
            // Flag and timer come before the call: if the store answered within it, EndPurchase
            // would run first and its work would be undone.
            purchaseInProgress = true;
            Restart(PurchaseTimer, PurchaseTimeout);
            Store.PurchasePackage(new(package, PaymentUserId, PaymentUserId));
            return true;
        }
        return false;
    }

    public void AddValidationAsyncFunction(Func<PurchasedPackage, Task<bool>> validateAsync) =>
        validations.Add(validateAsync);

    public bool TryGetPaymentPackage(string shopIdPart, [NotNullWhen(true)] out PaymentPackage? package) =>
        paymentPackagesById.TryGetValue(CreatePackageId(shopIdPart), out package);

    public string CreatePackageId(string shopIdPart) => PackageIdPrefix + shopIdPart;

    /// <summary>
    /// Built once, at first use. A shop named demo and a GameId of 7 turn the part gems1 into
    /// package_demo_7_gems1.
    /// </summary>
    string PackageIdPrefix =>
        field ??= $"package_{StoreUtils.Current.GetShopName()}_{Get<IGamePropertyService>().GameId}_";

    /// <summary>The store writes prices in the player's language, as the game does beside them.</summary>
    protected override void Initialize() => Get<ILocalizationService>().Language.Watch(_ =>
    {
        if (productsReceived.Task.IsCompleted) RequestProducts();
    });

    void ListenToStore()
    {
        // Runs once, before productsReceived completes; a second round would handle each purchase
        // and failure twice.
        Store.OnInAppPackagePurchased += OnPurchased;
        Store.OnSubscriptionPurchased += OnPurchased;
        Store.OnPurchaseFailed += OnPurchaseFailed;
        Store.OnConsumeProductFailed += Errors.OnConsumeProductFailed;
    }

    /// <summary>The retry is planned at once, since a store may never answer.</summary>
    void StartStore()
    {
        Restart(RetryInitTimer, RetryInitSeconds);
        Store.Initialize(PaymentUserId, OnStarted, message =>
        {
            if (initFailuresToLog > 0) isPaymentServiceInitialized = false;
            OnStartFailed($"Payment Initialization Failed: {message}");
        });
    }

    void OnStarted(string userId)
    {
        PaymentUserId = userId;
        isPaymentServiceInitialized = true;
        RequestProducts();
    }

    void RequestProducts()
    {
        var parts = shopIdParts ?? Design.StoreProducts.Select(product => product.Name);
        Store.RequestPaymentPackages(
            [.. parts.Select(CreatePackageId)], OnProductsReceived,
            error => OnStartFailed($"Requesting ProductInfo Failed. {error.ToJsonString()}"));
    }

    void OnStartFailed(string message)
    {
        // Starts and product requests share the count: at 1 the first failure is logged, and from
        // 0 down the rest stay silent.
        if (initFailuresToLog-- > 0) Log.Error<GamePaymentService>(message);
        Restart(RetryInitTimer, RetryInitSeconds);
    }

    void OnProductsReceived(PaymentPackage[] packages)
    {
        Timers.CancelTimer(RetryInitTimer);
        // Replaced as a whole, so TryGetPaymentPackage can't find a product the store no longer
        // lists; of two with one id the last stays.
        paymentPackagesById.Clear();
        foreach (var package in packages) paymentPackagesById[package.ProductIdentifier] = package;
        if (!productsReceived.Task.IsCompleted) ListenToStore();
        // Try, because a change of language brings the products again and SetResult would throw
        // the second time.
        productsReceived.TrySetResult();
        Events.SendEvent(new StoreProductsReceivedEvent());
    }

    void OnPurchased(PurchasedPackage purchase, Action consume)
    {
        EndPurchase();
        if (validationInProgress.Add(purchase.TransactionId)) Guard.InBackground(() => FinishAsync(purchase, consume));
        else Log.Warning<GamePaymentService>($"Transaction Id: {purchase.TransactionId} is already validating.");
    }

    /// <summary>What isn't validated stays at the store, and is reported again after the next login.</summary>
    async Task FinishAsync(PurchasedPackage purchase, Action consume)
    {
        try
        {
            if (await ValidateAsync(purchase))
            {
                consume();
                return;
            }
            Errors.OnValidationFailed(purchase);
        }
        catch (NetworkException refusal)
            when (refusal.StatusCode == StatusCode.InvalidPaymentTestPlatformNotAllowed)
        {
            consume(); // This world will never take the receipt, and it has cost nothing.
            Errors.OnTestPurchaseRefused();
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Errors.OnGenericException(exception);
        }
        // A validated purchase has returned by now and a cancelled operation has left with its
        // exception; the other outcomes end here.
        Events.SendEvent(new PaymentFailedEvent(new(PaymentErrorCode.ErrorCodeUndefined, "It wasn't validated.")));
    }

    async Task<bool> ValidateAsync(PurchasedPackage purchase)
    {
        try
        {
            // Tried in the order they were added until one says true. An exception skips the rest,
            // and with none added the answer is false.
            foreach (var validateAsync in validations)
                if (await validateAsync(purchase)) return true;
            return false;
        }
        finally
        {
            // Freed even after an exception, or IsReadyForNextPayment would stay false and a later
            // report of the purchase would be turned away.
            validationInProgress.Remove(purchase.TransactionId);
        }
    }

    void OnPurchaseFailed(PaymentError error)
    {
        // Read before EndPurchase clears it; otherwise it would be false for each failure and the
        // player would not be told.
        var isPlayerWaiting = purchaseInProgress;
        EndPurchase();
        Errors.OnPurchaseFailed(error, didShowPaymentCancelledDialogForPurchase, isPlayerWaiting);
        // Set after the call, so the first cancellation shows its dialog and a repeat doesn't,
        // until the next TryStartPurchasePackage.
        didShowPaymentCancelledDialogForPurchase |= error.IsPaymentCanceledByUser;
        Events.SendEvent(new PaymentFailedEvent(error));
    }

    void EndPurchase()
    {
        purchaseInProgress = false;
        Timers.CancelTimer(PurchaseTimer);
    }

    void Restart(DefaultTimer timer, int seconds)
    {
        // An absolute second in UTC: at 1000, a wait of 120 ends at 1120.
        timer.EndTimestamp = Get<ITimeService>().CurrentUtcTimestampInt + seconds;
        Timers.UpdateScheduledTimer(timer);
    }
}
