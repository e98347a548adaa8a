/*
 * Supplies the requests on payments, scheduled offers and personal offers for the inherited checks
 * to run on the Offers design. The payment cases are variations of Genuine, which is also the
 * earlier purchase that the purchase cheat needs. The personal offer cases ask for
 * OfferInfoRequest first, and the cooldown case then ends the welcome offer as well.
 */
using Kestrel.Tidewood.Design;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.OfferDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class OfferCommands : ChangingCommands
{
    /// <summary>
    /// The "2" sets this receipt apart from those made with the default argument, one of which is
    /// already spent in the first case.
    /// </summary>
    static readonly ValidatePaymentRequest Genuine = Purchase(Me, Pouch, "2");

    protected override DesignData Design => Offers;

    protected override ChangingCommand[] Cases =>
    [
        new(Genuine)
        {
            // Uses up two things at once: the default receipt, so Pouch on it is already paid out,
            // and the purchase limit of Bundle, so a fresh receipt "2" does not help there.
            Before = [Purchase(Me, Bundle)],
            Refused =
            {
                { Purchase(Me, Pouch), InvalidPaymentReceiptAlreadyPayedOut },
                { Purchase(Me, Bundle, "2"), InvalidPaymentMaxPurchaseAmount },
                { Purchase(Me, Late, "2"), InvalidOfferId },
                { Purchase(Me, 99, "2"), InvalidOfferId },
                { Purchase(Me, Pouch, "2", "package_gps_1_tiny"), InvalidPaymentPricePointDoesNotMatch },
                { WithReceipt(Purchase(Me + 1, Pouch, "2").PaymentReceipt), InvalidPlayerId },
                { WithReceipt(Genuine.PaymentReceipt.Replace("2:", "3:")), InvalidPaymentReceipt },
                { WithReceipt("[]"), InvalidPaymentReceipt },
                { WithReceipt("""{"purchaseToken":"\ud800"}"""), InvalidPaymentReceipt },
                { WithReceipt(""), InvalidPaymentReceipt },
                { new ValidatePaymentRequest(Genuine) { Platform = PlatformType.Steam }, InvalidPaymentPlatform },
            },
        },
        new(new UpdatePaymentPreferenceRequest { PaymentPreferenceKey = "1_small", PaymentPreferenceValue = "1_2_1" })
        {
            Refused = { { new UpdatePaymentPreferenceRequest { PaymentPreferenceKey = new('x', 999) }, InvalidData } },
        },
        new(new UpdatePurchaseCheatRequest { BalancingId = Pouch, CreationTimeDelta = -Hour })
        {
            // Pouch has to be bought before its purchase can be changed. Bundle is not bought
            // here, hence InvalidOfferId.
            Before = [Genuine],
            Refused = { { new UpdatePurchaseCheatRequest { BalancingId = Bundle, RemoveOne = true }, InvalidOfferId } },
        },
        new(new CreateScheduledOfferCheatRequest { BalancingId = Weekend, Duration = Hour })
        {
            Refused =
            {
                { new CreateScheduledOfferCheatRequest { BalancingId = Weekend, Duration = -1 }, InvalidTimeAmount },
            },
        },
        new(new UpdateScheduledOfferCheatRequest { ScheduledOfferId = Weekend, Duration = Hour })
        {
            Refused = { { new UpdateScheduledOfferCheatRequest { ScheduledOfferId = Pouch }, InvalidOfferId } },
        },
        new(new UpdatePlayerScheduledOfferCheatRequest { ScheduledOfferId = Weekend, Duration = Hour }),
        new(new PersonalOfferEvaluateCheatRequest()),
        new(new PersonalOfferResetCheatRequest { ResetAll = true }) { Before = [new OfferInfoRequest()] },
        new(EndWelcome)
        {
            Before = [new OfferInfoRequest()],
            Refused = { { new SetPersonalOfferEndTimeCheatRequest { OfferId = Thanks }, InvalidPersonalOfferState } },
        },
        new(new SetPersonalOfferCooldownTimeCheatRequest { OfferId = Welcome, IsOffsetFromNow = true, Time = 5 })
        {
            // The order matters: the offer info comes first, then the welcome offer is ended, and
            // the request under test sets its cooldown.
            Before = [new OfferInfoRequest(), EndWelcome],
        },
        new(new UpdatePlayerJourneyCheatRequest { EndTimeDelta = -60 }) { Before = [new OfferInfoRequest()] },
    ];

    /// <summary>
    /// Builds a new message on each read. No time is given, so the offset from now stays zero and
    /// the offer ends at once.
    /// </summary>
    static SetPersonalOfferEndTimeCheatRequest EndWelcome =>
        new() { OfferId = Welcome, IsOffsetFromNow = true, TriggerEvaluation = true };

    /// <summary>
    /// Swaps the receipt alone. With the receipt of Me + 1 the answer is InvalidPlayerId, so the
    /// buyer is taken from the receipt's content.
    /// </summary>
    static ValidatePaymentRequest WithReceipt(string receipt) => new(Genuine) { PaymentReceipt = receipt };
}
