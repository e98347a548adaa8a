/*
 * Takes a chain of offers and a piggy bank through their events, moving the server's clock by hand
 * to the end of a run, to the next run and to the end of a last chance.
 */
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Server.Tests.EventOfferDesign;
using static Kestrel.Tidewood.Server.Tests.OfferDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class EventOfferTests
{
    [Fact]
    public async Task A_step_that_was_paid_early_is_passed_and_the_next_run_begins_anew()
    {
        await using var server = await TestServer.Start(Game);
        await using var client = await server.Join();
        var gift = ShopDesign.BuyExchange(FirstGift);

        // This pays for step 2 while step 1 is still open. The chain does not move yet, but the
        // gift then leads straight to step 3.
        Assert.Null((await client.Ask(Purchase(Me, PaidStep))).ChainOffer);
        Assert.Equal(3, (await client.Ask(gift)).ChainOffer.Position);
        Assert.Equal(StatusCode.InvalidContainerId, await client.Refuse(gift));

        server.Time.Advance(TimeSpan.FromDays(1));
        Assert.Equal(StatusCode.EventIsNotRunning, await client.Refuse(ShopDesign.BuyExchange(LastGift)));

        server.Time.Advance(TimeSpan.FromDays(27));
        // A new run starts after 28 days. Its chain stops at step 2, so the payment from the first
        // run no longer counts.
        Assert.Equal(2, (await client.Ask(gift)).ChainOffer.Position);
    }

    [Fact]
    public async Task A_bank_takes_all_gems_up_to_its_brim_and_keeps_its_price_through_the_last_chance()
    {
        await using var server = await TestServer.Start(Game);
        await using var client = await server.Join();
        Assert.Equal(StatusCode.InvalidOfferId, await client.Refuse(Purchase(Me, Bank)));

        await client.Ask(Earn(500));
        var filled = await client.Ask(new ProgressPiggyBankRequest());
        // All 500 gems are taken, although the bank is full at 100.
        Assert.Equal((Most, 0), (filled.PiggyBank.Progress, Assert.Single(filled.Item).Amount));

        await client.Ask(new SetShiftLevelCheatRequest { ShiftLevel = 2 });
        server.Time.Advance(TimeSpan.FromSeconds(filled.PiggyBank.LastChanceEndTime - server.Now - 1));
        // One second of the last chance is left, and the bank is unchanged although the design has
        // no content for level 2.
        Assert.Equal(filled.PiggyBank, (await client.Ask(new PiggyBankInfoRequest())).PiggyBank);
        Assert.Contains((await client.Ask(new OfferInfoRequest())).AllOffers, offer => offer.OfferId == Bank);

        server.Time.Advance(TimeSpan.FromSeconds(1));
        Assert.Null((await client.Ask(new PiggyBankInfoRequest())).PiggyBank);
    }
}
