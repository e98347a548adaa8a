/*
 * Turns a store receipt into a delivered purchase, and keeps the notes that can tie a receipt to
 * its buyer. Validation reads the receipt, refuses one already paid out, settles who the buyer is
 * and matches offer, variant, product and run; only then is the receipt stored and the sale
 * delivered. Storing comes first because delivery works out the shift level from the stored
 * purchases. The developer command edits the same table of receipts and announces the change to
 * the player.
 */
using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Inbox;

namespace Kestrel.Tidewood.Server.Shop.Offers;

/// <summary>Pays each receipt once, to the player who bought, by a letter with the goods.</summary>
sealed class PaymentFeature(
    ServerOptions options, DesignData design, Players players, Receipts receipts, OfferFeature offers,
    InboxFeature inbox, Features features) : Feature
{
    /// <summary>
    /// Bounds keys and values alike, so the key that BuyerOf looks up, user id and product id
    /// joined by an underscore, has to fit in as well.
    /// </summary>
    const int MaxPreferenceLength = 128;

    [Command(CommandCode.ValidatePayment)]
    ValidatePaymentResponse Validate(Player sender, ValidatePaymentRequest request)
    {
        RequireTestStore();
        var receipt = ReceiptReader.Read(request);
        // Looks at the transaction id alone, so a purchase that a developer command has disowned
        // still can't be handed in again.
        if (receipts.IsPaidOut(receipt.TransactionId))
            throw new Refused(StatusCode.InvalidPaymentReceiptAlreadyPayedOut);
        // From here on the limits and the run are those of the buyer, who may not be the sender.
        var buyer = BuyerOf(receipt, sender, request);
        var offer = design.Offers.Find(new(request.OfferId));
        if (offer?.FindSpecification(request.OfferSpecificationId) is not { } variant)
            throw new Refused(StatusCode.InvalidOfferId);
        // At most four pieces, so further underscores stay in the last: "package_a_b_part_1" gives
        // "part_1".
        if (receipt.ProductId.Split('_', 4) is not ["package", _, _, var part] || part != variant.ShopIdPart)
            throw new Refused(StatusCode.InvalidPaymentPricePointDoesNotMatch);
        // The run's start is stored with the receipt, too, as that is how Left counts purchases
        // within one run.
        var runStart = RunOffered(buyer, offer, variant).RunStart;
        // Left never goes below 0 and is int.MaxValue without a limit, so comparing with 0 covers
        // each case.
        if (receipts.Of(buyer).Left(offer, variant.SpecificationId, runStart) == 0)
            throw new Refused(StatusCode.InvalidPaymentMaxPurchaseAmount);

        var sale = new Sale(offer, variant);
        receipts.Add(receipt.TransactionId, buyer, sale, runStart, design.StoreProducts[part].Cents);
        Deliver(buyer, sale);
        if (buyer != sender)
            buyer.Push(new CommunityPageOfferBoughtNotification
            {
                PlayerShiftLevel = buyer.Profile.ShiftLevel, OfferId = offer.Id.Value, EvaluatePersonalOffers = true,
            });
        // The chain offer is read once Deliver has handed the sale to the offer sources, and is
        // told only to a sender who is the buyer.
        return new()
        {
            PlayerShiftLevel = sender.Profile.ShiftLevel,
            ChainOffer = buyer == sender ? sale.ChainOffer : null,
            LifetimePurchaseAmount = receipts.Of(buyer).Count,
        };
    }

    /// <summary>
    /// The same token goes into the key that ReceiptReader expects with a Universal Windows
    /// receipt.
    /// </summary>
    [Command(CommandCode.UWPTokenInfo)]
    UWPTokenInfoResponse GetStoreTokens(Player player, UWPTokenInfoRequest request)
    {
        RequireTestStore();
        return new() { CollectionsToken = ReceiptReader.CollectionsToken };
    }

    [Command(CommandCode.PaymentPreferenceInfo)]
    PaymentPreferenceInfoResponse GetPreference(Player player, PaymentPreferenceInfoRequest request) =>
        new() { PaymentPreferenceValue = PreferenceOf(player, request.PaymentPreferenceKey) };

    [Command(CommandCode.UpdatePaymentPreference)]
    UpdatePaymentPreferenceResponse SetPreference(Player player, UpdatePaymentPreferenceRequest request)
    {
        // An empty key is refused, an empty value isn't.
        if (request.PaymentPreferenceKey.Length is 0 or > MaxPreferenceLength
            || request.PaymentPreferenceValue.Length > MaxPreferenceLength)
            throw new Refused(StatusCode.InvalidData);
        player.Get<PaymentPreferenceState>().Values[request.PaymentPreferenceKey] = request.PaymentPreferenceValue;
        return new();
    }

    /// <summary>Concerns the newest purchase of that offer, unless all are to go; offer 0 means any.</summary>
    [Command(CommandCode.UpdatePurchaseCheat)]
    UpdatePurchaseCheatResponse ChangePurchase(Player player, UpdatePurchaseCheatRequest request)
    {
        var bought = receipts.List(player, request.BalancingId);
        // With nothing bought, removing all passes quietly, while the other changes need a
        // purchase and are refused.
        if (request.RemoveAll) bought.ForEach(each => receipts.Disown(each.Transaction));
        else if (bought is not [var newest, ..]) throw new Refused(StatusCode.InvalidOfferId);
        else if (request.RemoveOne) receipts.Disown(newest.Transaction);
        else
        {
            // A creation time of 0 or less keeps the stored one. The sum is made as a long, so
            // that one beyond the int range is refused below instead of wrapping: 1000 with a
            // delta of -1000 gives 0, which is refused too.
            long time = request.CreationTime > 0 ? request.CreationTime : newest.Time;
            time += request.CreationTimeDelta;
            if (time is <= 0 or > int.MaxValue) throw new Refused(StatusCode.InvalidTimeAmount);
            receipts.SetTime(newest.Transaction, (int)time);
        }
        OfferFeature.AnnounceChange(player);
        // Read again, since a removal or a new time can change which purchase is the newest. With
        // none left, the time is 0.
        var left = receipts.List(player, request.BalancingId);
        return new()
        {
            BalancingId = request.BalancingId, CreationTime = left.FirstOrDefault().Time, PurchaseAmount = left.Count,
        };
    }

    void RequireTestStore()
    {
        if (!options.TakesTestReceipts) throw new Refused(StatusCode.InvalidPaymentTestPlatformNotAllowed);
    }

    /// <summary>
    /// Somebody else may hand a receipt in, who plays on the buyer's machine; and a store may have user ids of its own.
    /// Then only the buyer's own note proves that it was this player, and for this offer.
    /// </summary>
    Player BuyerOf(TestReceipt receipt, Player sender, ValidatePaymentRequest request)
    {
        // A user id that isn't a number can't name a player here, so such a receipt always needs
        // the note.
        var namesPlayer = long.TryParse(receipt.UserId, CultureInfo.InvariantCulture, out var named);
        if (namesPlayer && named != request.PlayerId)
            throw new Refused(StatusCode.InvalidPlayerId);
        // With a receipt for user 42, player 42 passes at once, while player 7 handing it in needs
        // a note of player 42.
        if (namesPlayer && named == sender.Id) return sender;
        // The buyer must have stored this by SetPreference before, for example "42_1001_3" for
        // player, offer and variant. Invariant formatting keeps it the same under any server
        // culture.
        var note = FormattableString.Invariant($"{request.PlayerId}_{request.OfferId}_{request.OfferSpecificationId}");
        return players.Find(request.PlayerId) is { } buyer
            && PreferenceOf(buyer, $"{receipt.UserId}_{receipt.ProductId}") == note
                ? buyer
                : throw new Refused(StatusCode.InvalidPlayerId);
    }

    /// <summary>It needn't be on offer any more: the game may have been off since the purchase.</summary>
    OfferedVariant RunOffered(Player buyer, OfferType offer, OfferSpecification variant)
    {
        // Listing is called for its effect on the buyer's offer state; its result isn't used, and
        // the state is searched again.
        if (Find() is null) offers.List(buyer);
        return Find() ?? throw new Refused(StatusCode.InvalidOfferId);

        OfferedVariant? Find() => buyer.Get<OfferState>().FindOffered(offer.Id, variant.SpecificationId);
    }

    void Deliver(Player buyer, Sale sale)
    {
        var spent = receipts.Of(buyer).Cents;
        // One level above the number of thresholds reached: with thresholds of 500 and 2000 cents,
        // 1999 cents give level 2.
        var earned = 1 + design.Constants.ShiftLevelCents.Count(cents => spent >= cents);
        // The level never falls here, even if disowned purchases have lowered the sum.
        buyer.Profile.ShiftLevel = Math.Max(buyer.Profile.ShiftLevel, earned);
        foreach (var source in features.All.OfType<IOfferSource>())
            source.OnSale(buyer, sale);
        inbox.Send(buyer.Id, new(InboxMessageType.OfferPurchaseMessage)
        {
            Title = new InboxMessageOfferPurchaseTitleParam
            {
                OfferId = sale.Offer.Id.Value, OfferSpecificationId = sale.Variant.SpecificationId,
            },
            Body = new InboxMessageOfferPurchaseBodyParam
            {
                OfferName = sale.Offer.Name, ShopPartId = sale.Variant.ShopIdPart,
            },
            Attachments = sale.Rewards,
        });
        buyer.Report(new OfferBought(sale.Offer.Id));
    }

    static string PreferenceOf(Player player, string key) =>
        player.Get<PaymentPreferenceState>().Values.GetValueOrDefault(key, "");
}
