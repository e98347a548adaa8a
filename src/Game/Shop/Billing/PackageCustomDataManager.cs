namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>Notes that go with products, for as long as the game runs.</summary>
sealed class PackageCustomDataManager
{
    readonly Dictionary<string, string> customData = [];

    /// <summary>An empty note leaves the earlier one.</summary>
    public void AddCustomData(string key, string data)
    {
        if (data.Length > 0) customData[key] = data;
    }

    public string GetCustomData(string key) => customData.GetValueOrDefault(key, "");

    public void RemoveCustomData(string key) => customData.Remove(key);
}
