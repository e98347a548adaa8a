using System.Text.RegularExpressions;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>The crossed-out price beside the real one: what the goods would cost without bonus or discount.</summary>
public static partial class PaymentOfferPriceHelper
{
    public static LocalizerParams GetStrikeThroughLocalizerParam(
        PaymentOfferPackage package, float displayBonusFactor) =>
        CrossedOut(package, displayBonusFactor, GetStrikeThroughPrice);

    public static LocalizerParams GetDiscountStrikeThroughLocalizerParam(
        PaymentOfferPackage package, float discountFactor) =>
        CrossedOut(package, discountFactor, GetDiscountStrikeThroughPrice);

    public static LocalizerParams GetStrikeThroughPrice(float bonusPrice, float displayBonusFactor) =>
        AsPricePoint((displayBonusFactor + 1) * bonusPrice, bonusPrice);

    public static LocalizerParams GetDiscountStrikeThroughPrice(float discountedPrice, float discountFactor) =>
        AsPricePoint(discountedPrice / (1 - discountFactor), discountedPrice);

    /// <summary>Puts another number in the place of the store's, and keeps the currency around it.</summary>
    public static LocalizerParams ReplacePrice(string priceWithCurrencySymbol, LocalizerParams newPrice) =>
        Number().Matches(priceWithCurrencySymbol).MaxBy(number => number.Length) is { } price
            ? LocalizerParams.CreateText(
                "store.price",
                LocalizerParams.CreateUnlocalizedPlainText(priceWithCurrencySymbol[..price.Index]),
                newPrice,
                LocalizerParams.CreateUnlocalizedPlainText(priceWithCurrencySymbol[(price.Index + price.Length)..]))
            : LocalizerParams.CreateUnlocalizedPlainText(priceWithCurrencySymbol);

    static LocalizerParams CrossedOut(
        PaymentOfferPackage package, float factor, Func<float, float, LocalizerParams> former) =>
        MathF.Abs(factor) >= 1e-6f && package.PaymentPackage.TryGetPriceAsFloat(out var price)
            ? ReplacePrice(package.PaymentPackage.PriceFormatted, former(price, factor))
            : LocalizerParams.CreateUnlocalizedPlainText(package.PaymentPackage.PriceFormatted);

    /// <summary>To the nearest half, and a cent less where the real price isn't whole: 9.99 rather than 10.</summary>
    static LocalizerParams AsPricePoint(float value, float realPrice) => LocalizerParams.CreateNumber(
        MathF.Round(value * 2) * .5f - (realPrice > MathF.Floor(realPrice) ? .01f : 0), precision: 2);

    /// <summary>Digits, with the marks and blanks that group them.</summary>
    [GeneratedRegex(@"[0-9]+(?:[.,'’\s][0-9]+)*")]
    private static partial Regex Number();
}
