using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Shop.Billing;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Offers;

/// <summary>Who has set out to buy which offer.</summary>
readonly record struct PaymentOfferPrefsData(long PlayerId, int OfferId, int SpecificationId, bool IsValid = true)
{
    public static PaymentOfferPrefsData FromDataString(string text)
    {
        if (text.Split('_') is not [var player, var offer, var variant, ..]) return new(-1, 0, 0, false);
        var isValid = long.TryParse(player, CultureInfo.InvariantCulture, out var playerId)
            & int.TryParse(offer, CultureInfo.InvariantCulture, out var offerId)
            & int.TryParse(variant, CultureInfo.InvariantCulture, out var specificationId);
        return new(playerId, offerId, specificationId, isValid);
    }

    public string ToDataString() => FormattableString.Invariant($"{PlayerId}_{OfferId}_{SpecificationId}");
}

/// <summary>
/// A receipt names only a product, and many offers share one. So the chosen offer is noted before the store opens:
/// on this machine, and on the server for a receipt that turns up on another.
/// </summary>
sealed class PaymentOfferPackagePrefs(INetworkService network, ISaveService saves)
{
    readonly PackageCustomDataManager memory = new();

    public static string GetKey(string paymentUserId, string packageId) => $"{paymentUserId}_{packageId}";

    /// <summary>It is on the disk when this returns; only the server's copy takes longer.</summary>
    public void SaveInBackground(string paymentUserId, string packageId, PaymentOfferPrefsData data)
    {
        var (key, value) = (GetKey(paymentUserId, packageId), data.ToDataString());
        memory.AddCustomData(key, value);
        saves.Set(new(key, ""), value);
        saves.Save();
        Guard.InBackground(() => network.SendNetworkMessageAsync(
            new UpdatePaymentPreferenceRequest { PaymentPreferenceKey = key, PaymentPreferenceValue = value },
            isShared: true));
    }

    public async Task<PaymentOfferPrefsData> TryLoadAsync(string paymentUserId, string packageId)
    {
        var key = GetKey(paymentUserId, packageId);
        var text = memory.GetCustomData(key);
        if (text.Length == 0) text = saves.Get(new Setting<string>(key, ""));
        if (text.Length == 0)
        {
            var request = new PaymentPreferenceInfoRequest { PaymentPreferenceKey = key };
            text = (await network.SendNetworkMessageAsync(request, isShared: true)).PaymentPreferenceValue;
        }
        return text.Length > 0 ? PaymentOfferPrefsData.FromDataString(text) : default;
    }
}
