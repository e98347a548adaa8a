using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>The errors that arise on our side. Stores have positive codes of their own.</summary>
public enum PaymentErrorCode
{
    ErrorCodeUndefined = -69,
    ParsingError = -7,
    DifferentUserIds = -6,
    PackageIsNull = -5,
    PackageListIsNull = -4,
    InvalidAccount = -3,
    ItemUnavailable = 4,
}

public sealed record PaymentError(int ErrorCode, string? Description, string? ExtraInformation = "")
{
    public const int UserCanceledErrorCode = 1, ItemUnavailable = 4, ItemAlreadyOwned = 7;

    /// <summary>Its description is the name of the code, such as "PARSING_ERROR".</summary>
    public PaymentError(PaymentErrorCode code, string extraInformation = "")
        : this((int)code, JsonNamingPolicy.SnakeCaseUpper.ConvertName($"{code}"), extraInformation) { }

    /// <summary>After a failed consumption: the parameter to try it again with.</summary>
    public string? MetaData { get; init; } = "";

    public bool IsPaymentCanceledByUser => ErrorCode == UserCanceledErrorCode;

    public bool IsItemUnavailable => ErrorCode == ItemUnavailable;

    public bool IsItemAlreadyOwned => ErrorCode == ItemAlreadyOwned;

    string? OriginalJson { get; init; }

    /// <summary>A text that is no error object becomes the description of a parsing error.</summary>
    public static PaymentError FromJson(string text)
    {
        if (StoreJson.Read(text) is not { } json
            || !(json.ContainsKey("errorCode") || json.ContainsKey("errorDescription") || json.ContainsKey("metaData")))
            return new((int)PaymentErrorCode.ParsingError, text) { OriginalJson = text };
        var code = int.TryParse(json.Optional("errorCode"), CultureInfo.InvariantCulture, out var number) ? number : 0;
        return new(code, json["errorDescription"]?.ToString(), json["extraInfo"]?.ToString())
        {
            MetaData = json["metaData"]?.ToString(), OriginalJson = text,
        };
    }

    public bool TryGetMetaData(out string metaData) => (metaData = MetaData ?? "").Length > 0;

    public string ToJsonString() => OriginalJson ?? new JsonObject
    {
        ["errorCode"] = ErrorCode.ToString(CultureInfo.InvariantCulture),
        ["errorDescription"] = Description,
        ["metaData"] = MetaData,
        ["extraInfo"] = ExtraInformation,
    }.ToJsonString();

    public string ToPrettyString() =>
        FormattableString.Invariant($"{ErrorCode}: {Description}. {ExtraInformation} {MetaData}");

    public override string ToString() => ToJsonString();
}
