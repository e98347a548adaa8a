namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>A store's billing plug-in. It is called by name, and answers later with messages to a listener.</summary>
interface IStorePlugin
{
    /// <param name="receive">Gets the name and the text of each message, on the main thread.</param>
    void AddListener(string name, Action<string, string> receive);

    void Call(string className, string method, params string[] arguments);
}

/// <summary>The calls into a store's in-app billing.</summary>
abstract class AStoreIab
{
    public abstract void Initialize(CorePaymentsListener listener);

    public abstract void GetProductData(IReadOnlyList<string> productIds);

    public abstract void RequestPendingPurchases();

    public abstract void Purchase(PurchasingPackage package);

    public abstract void ConsumeProduct(string parameter);
}

/// <summary>The calls into a plug-in, under the method names that most of them use.</summary>
class PluginStoreIab(IStorePlugin plugin, string className) : AStoreIab
{
    public override void Initialize(CorePaymentsListener listener)
    {
        var name = listener.GetType().Name;
        plugin.AddListener(name, listener.Receive);
        Call("init", name);
    }

    public override void GetProductData(IReadOnlyList<string> productIds) =>
        Call("getProductData", string.Join(',', productIds));

    public override void RequestPendingPurchases() => Call("getPendingPurchases");

    public override void Purchase(PurchasingPackage package) => Call("purchase", package.ToJson());

    public override void ConsumeProduct(string parameter) => Call("consumeProduct", parameter);

    protected void Call(string method, params string[] arguments) => plugin.Call(className, method, arguments);
}
