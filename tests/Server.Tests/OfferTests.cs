/*
 * Checks when offers are listed, how often they can be bought and whose purchase a receipt
 * becomes. Each test starts its own server on the shared offers, joins as player 1 and moves the
 * server's clock by hand, so run times and cooldowns pass at once. Ask is used where an answer is
 * wanted, and Refuse where a status code is expected.
 */
using System.Text.Json;
using static Kestrel.Tidewood.Server.Tests.OfferDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class OfferTests
{
    [Fact]
    public async Task A_scheduled_offer_is_announced_runs_and_can_be_bought_again_in_its_next_run()
    {
        await using var server = await TestServer.Start(Offers);
        await using var client = await server.Join();
        var coming = await Find(client, Weekend);
        // The run lasts 84 - 36 = 48 hours, the two days of the schedule. It is listed before it
        // starts, but can't be bought yet.
        Assert.Equal((server.Now + 36 * Hour, server.Now + 84 * Hour), (coming?.StartTime, coming?.EndTime));
        Assert.Equal(StatusCode.InvalidOfferId, await client.Refuse(Purchase(Me, Weekend)));

        // 48 hours on, the clock stands inside the run from hour 36 to hour 84.
        server.Time.Advance(TimeSpan.FromDays(2));
        await client.Ask(Purchase(Me, Weekend));
        // A new transaction makes sure that the purchase limit refuses this, not a receipt that
        // was used before.
        Assert.Equal(StatusCode.InvalidPaymentMaxPurchaseAmount, await client.Refuse(Purchase(Me, Weekend, "2")));

        // 28 days are four whole weeks, so the clock returns to the same point of the week, in a
        // later run with its own purchase count.
        server.Time.Advance(TimeSpan.FromDays(28));
        Assert.Equal(0, (await Find(client, Weekend))?.Purchases);
        // Transaction 2 was refused above and is accepted now, so a refusal must not use a receipt
        // up.
        await client.Ask(Purchase(Me, Weekend, "2"));
    }

    [Fact]
    public async Task Personal_offers_wait_for_their_conditions_their_cooldown_and_each_other()
    {
        await using var server = await TestServer.Start(Offers);
        await using var client = await server.Join();
        // This meets the condition of Thanks, which from here on is held back only by Welcome.
        await client.Ask(Purchase(Me, Pouch));

        List<string> hours = [];
        for (var hour = 0; hour < 7; hour++)
        {
            var listed = (await client.Ask(new OfferInfoRequest())).AllOffers.Select(offer => offer.OfferId);
            // Neither offer listed gives an empty string, and both would give two digits, which
            // the expected list doesn't have.
            hours.Add(string.Concat(listed.Intersect([Welcome, Thanks])));
            server.Time.Advance(TimeSpan.FromHours(1));
        }

        // Welcome runs in hour 0 and rests in hours 1 and 2. Thanks takes hour 1 and has no
        // further cycle. Welcome's second and last cycle is hour 3, so nothing is left after it.
        Assert.Equal([$"{Welcome}", $"{Thanks}", "", $"{Welcome}", "", "", ""], hours);
    }

    [Fact]
    public async Task Offers_are_listed_by_category_too()
    {
        await using var server = await TestServer.Start(Offers);
        await using var client = await server.Join();
        var listed = await client.Ask(new OfferInfoRequest());
        // Thanks is missing because nobody has bought the Pouch here.
        Assert.Equal(Welcome, Assert.Single(listed.PersonalOffers).OfferId);
        Assert.Equal(listed.PersonalOffers, listed.JourneyOffers);
        Assert.Contains(listed.ScheduledOffers, offer => offer.OfferId == Weekend);
        Assert.Contains(listed.HardCurrencyOffers, offer => offer.OfferId == Pouch);
        // Compared as sets, so the order of the lists doesn't matter. JourneyOffers is left out as
        // it equals PersonalOffers.
        Assert.Equal(listed.AllOffers.ToHashSet(),
        [
            .. listed.HardCurrencyOffers, .. listed.ScheduledOffers, .. listed.PersonalOffers, .. listed.SpecialOffers,
            .. listed.FeatureDependentOffers,
        ]);
    }

    [Fact]
    public async Task A_late_receipt_pays_its_buyer_whoever_hands_it_in()
    {
        await using var server = await TestServer.Start(Offers);
        await using var buyer = await server.Join();
        await using var other = await server.Join("other");
        await buyer.Ask(new OfferInfoRequest());
        // Two hours outlast the one-hour run of Welcome, so the receipt comes late.
        server.Time.Advance(TimeSpan.FromHours(2));
        Assert.Equal(StatusCode.InvalidPlayerId, await other.Refuse(Purchase(Me, Welcome)));

        // The key joins player and product, the value player, offer and specification. It is the
        // buyer who states this, and it lets another player hand the receipt in.
        await buyer.Ask(new UpdatePaymentPreferenceRequest
        {
            PaymentPreferenceKey = $"{Me}_{Product}", PaymentPreferenceValue = $"{Me}_{Welcome}_1",
        });
        // The stated offer is Welcome, so the same receipt doesn't pay for the Pouch. This refusal
        // leaves transaction 1 usable for the next line.
        Assert.Equal(StatusCode.InvalidPlayerId, await other.Refuse(Purchase(Me, Pouch)));
        await other.Ask(Purchase(Me, Welcome));

        Assert.Single((await buyer.Ask(new PlayerGameStateRequest())).InboxMessage, IsPurchase);
        var push = buyer.Pushes.Single(it => it.CommandId == (int)CommandCode.CommunityPageOfferBoughtNotification);
        Assert.Equal(Welcome, Wire.Read<CommunityPageOfferBoughtNotification>(push.Data).OfferId);
        Assert.DoesNotContain((await other.Ask(new PlayerGameStateRequest())).InboxMessage, IsPurchase);

        static bool IsPurchase(InboxMessageTitleParam title) =>
            title.MessageType == InboxMessageType.OfferPurchaseMessage;
    }

    [Fact]
    public async Task Whoever_copies_a_receipt_can_neither_cash_it_nor_use_it_up()
    {
        await using var server = await TestServer.Start(Offers);
        await using var buyer = await server.Join();
        await using var thief = await server.Join("thief");
        const long Thief = Me + 1;
        var genuine = Purchase(Me, Pouch, "7");
        // Written under the buyer's key but by another player, so it must not redirect the buyer's
        // purchase.
        await thief.Ask(new UpdatePaymentPreferenceRequest
        {
            PaymentPreferenceKey = $"{Me}_{Product}", PaymentPreferenceValue = $"{Thief}_{Pouch}_1",
        });
        // The copy constructor clones the message, so the changes below leave the genuine request
        // as it is.
        var copied = new ValidatePaymentRequest(genuine) { PlayerId = Thief };
        Assert.Equal(StatusCode.InvalidPlayerId, await thief.Refuse(copied));

        // The local shop signs nothing, so its receipts may name any transaction.
        copied.Platform = PlatformType.Test;
        copied.PaymentReceipt = Convert.ToBase64String(JsonSerializer.SerializeToUtf8Bytes(
            new { transaction_id = "7", product_identifier = Product, user_id = $"{Thief}" }));
        await thief.Ask(copied);

        // The genuine receipt still counts although transaction 7 was already used on the test
        // platform, so the two platforms' transactions must be kept apart.
        Assert.Equal(1, (await buyer.Ask(genuine)).LifetimePurchaseAmount);
    }

    [Fact]
    public async Task Test_receipts_count_only_on_a_server_that_was_started_for_them_and_others_offer_nothing()
    {
        await using var server = await TestServer.Start(Offers, server => server.TakesTestReceipts = false);
        await using var client = await server.Join();

        Assert.Equal(StatusCode.InvalidPaymentTestPlatformNotAllowed, await client.Refuse(Purchase(Me, Pouch)));
        Assert.Empty((await client.Ask(new OfferInfoRequest())).AllOffers);
        Assert.Equal(StatusCode.InvalidPaymentTestPlatformNotAllowed, await client.Refuse(new UWPTokenInfoRequest()));
    }

    [Fact]
    public async Task A_developer_removes_the_purchases_of_one_offer_and_keeps_the_others()
    {
        await using var server = await TestServer.Start(Offers);
        await using var client = await server.Join();
        await client.Ask(Purchase(Me, Bundle));
        await client.Ask(Purchase(Me, Pouch, "2"));

        var left = await client.Ask(new UpdatePurchaseCheatRequest { BalancingId = Pouch, RemoveAll = true });

        Assert.Equal(0, left.PurchaseAmount);
        // Bundle may be bought once. The refusal shows that its purchase survived the removal of
        // the Pouch's.
        Assert.Equal(StatusCode.InvalidPaymentMaxPurchaseAmount, await client.Refuse(Purchase(Me, Bundle, "3")));
    }

    /// <summary>
    /// Null when the offer isn't listed; an offer listed twice throws.
    /// </summary>
    static async Task<OfferParam?> Find(TestClient client, int offer) =>
        (await client.Ask(new OfferInfoRequest())).AllOffers.SingleOrDefault(each => each.OfferId == offer);
}
