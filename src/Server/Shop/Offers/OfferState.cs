using System.Text.Json.Serialization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Shop.Offers;

sealed class OfferState : IPlayerState
{
    public static string Domain => "offers";

    /// <summary>Each variant that was ever on offer, with its latest run: a late receipt must still pay.</summary>
    public List<OfferedVariant> Offered { get; init; } = [];

    /// <summary>One for each personal offer that has ever run.</summary>
    public List<PersonalOffer> Personal { get; init; } = [];

    /// <summary>The player's place on the journey through the offers: the personal one that began last.</summary>
    [JsonIgnore]
    public PersonalOffer? Journey => Personal.Where(each => each.IsRunning).MaxBy(each => each.Start);

    /// <summary>Scheduled runs whose end a developer has moved for this player alone.</summary>
    public List<OfferRun> Moved { get; init; } = [];

    public OfferedVariant? FindOffered(Id<OfferType> offer, int variant) =>
        Offered.Find(each => each.Offer == offer && each.Variant == variant);

    public PersonalOffer? FindPersonal(Id<OfferType> offer) => Personal.Find(each => each.Offer == offer);
}

sealed record OfferedVariant(Id<OfferType> Offer, int Variant, int RunStart);

/// <summary>The latest run of a personal offer.</summary>
sealed class PersonalOffer
{
    public Id<OfferType> Offer { get; init; }
    public int Start { get; set; }
    public int End { get; set; }
    public bool IsRunning { get; set; }
    public int CooldownEnd { get; set; }

    /// <summary>How often it has run.</summary>
    public int Cycles { get; set; }

    /// <summary>Its last finished run went by without a purchase.</summary>
    public bool HasExpired { get; set; }
}

/// <summary>The offer that the player last chose for each product, as the client has noted it.</summary>
sealed class PaymentPreferenceState : IPlayerState
{
    public static string Domain => "paymentPreferences";

    public static int MaxSize => 16 << 10;

    public Dictionary<string, string> Values { get; init; } = [];
}
