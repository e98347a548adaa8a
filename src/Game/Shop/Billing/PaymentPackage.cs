using System.Globalization;
using System.Text.RegularExpressions;

namespace Kestrel.Tidewood.Game.Shop.Billing;

public enum PurchaseType { Unknown, InAppPurchase, Subscription }

/// <summary>A product as the store describes it.</summary>
public partial record PaymentPackage(string ProductIdentifier)
{
    static readonly string[] ThreeDecimals = ["BHD", "IQD", "JOD", "KWD", "OMR", "TND"];

    public string CurrencyCode { get; init; } = "";

    /// <summary>With the store's own currency sign and separators.</summary>
    public string PriceFormatted { get; init; } = "";

    public string Title { get; init; } = "";

    public string Description { get; init; } = "";

    public PurchaseType PackagePurchaseType =>
        ProductIdentifier is ['s', 'u', 'b', ..] ? PurchaseType.Subscription : PurchaseType.InAppPurchase;

    /// <param name="price">-1 if the text holds no number.</param>
    public virtual bool TryGetPriceAsFloat(out float price)
    {
        var runs = Digits().Matches(PriceFormatted).Select(run => run.Value).ToList();
        // Only the length of the last run tells "4,99" from "1,200".
        if (runs.Count > 1 && runs[^1].Length <= (ThreeDecimals.Contains(CurrencyCode) ? 3 : 2))
            runs.Insert(runs.Count - 1, ".");
        if (!float.TryParse(string.Concat(runs), CultureInfo.InvariantCulture, out price)) price = -1;
        return price >= 0;
    }

    /// <summary>Without what only its store knows.</summary>
    public PaymentPackage ToPlain() => new(ProductIdentifier)
    {
        CurrencyCode = CurrencyCode, PriceFormatted = PriceFormatted, Title = Title, Description = Description,
    };

    /// <summary>Sealed, or the stores' records would print themselves in their own way.</summary>
    public sealed override string ToString() => Describe();

    protected virtual string Describe() =>
        $" ProductIdentifier: {ProductIdentifier} Currency: {CurrencyCode} Price: {PriceFormatted}";

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Digits();
}
