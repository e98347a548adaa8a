/*
 * Plays fishing through client requests against the small fishing design: stocking and expiry,
 * lures and storage, then selling and missions. A catch first lies in temporary storage, moves to
 * a numbered place in the hold when collected or when the next fish is caught, and earns silver
 * and mission stars when sold. Slot ids keep counting upwards as fish are replaced, so the tests
 * can name later fish in advance. Time moves only where a test advances it.
 */
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.FishingDesign;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class FishingTests
{
    [Fact]
    public async Task Fish_are_replaced_when_their_time_is_over_and_a_chart_stocks_new_waters()
    {
        // Without the chart only the bay is open, so the first request finds two fish, slots 1 and
        // 2.
        await using var server = await TestServer.Start(FishingDesign.Game);
        var client = await server.Join();
        var first = (await client.Ask(new FishingInfoRequest())).FishingSlot;
        Assert.Equal([Bay, Bay], first.Select(slot => slot.SpawnPointId));

        // Goes 5 seconds past the later of the two end times, so both are over but the later one
        // is still within the grace period tried below.
        server.Time.Advance(TimeSpan.FromSeconds(first.Max(slot => slot.EndTime) + 5 - server.Now));
        await client.Succeed(new UnlockResearchLevelRequest { ResearchId = Chart });
        var second = (await client.Ask(new FishingInfoRequest())).FishingSlot;
        // Both old fish are gone from the list and three new ones take the next ids, three being
        // the limit over all waters.
        Assert.Equal([3, 4, 5], second.Select(slot => slot.Id));
        Assert.Equal([Bay, Reef], second.Select(slot => slot.SpawnPointId).Distinct().Order());
        Assert.All(second, slot => Assert.True(slot.EndTime > server.Now + 60));

        // A fish that was on the hook when its time ended can still be landed, but not much later.
        await client.Succeed(Catch(first.MaxBy(slot => slot.EndTime)!.Id, Biscuit));
        server.Time.Advance(TimeSpan.FromSeconds(2 * Stay));
        // Slot 3 is still known, so the refusal says expired and not invalid, as it would for a
        // fish already caught.
        Assert.Equal(FishingSlotExpired, await client.Refuse(Catch(3, Biscuit)));
    }

    [Fact]
    public async Task The_lure_decides_what_bites_and_the_hold_takes_only_so_many()
    {
        await using var server = await TestServer.Start(FishingDesign.Game);
        var client = await server.Join();
        // Gives the single worm that the pike below costs. The second claim fails because no time
        // has passed on the 60-second timer.
        await client.Succeed(new ClaimTimerLureRequest());
        Assert.Equal(TimerNotReady, await client.Refuse(new ClaimTimerLureRequest()));

        var pike = await client.Ask(Catch(1, Worm));
        // Bits count from the number less one: worm 2 sets the second bit, 0b10, and bay 1 sets
        // the first.
        Assert.Equal((Pike, 0b10, 1L),
            (pike.TempFishingStorage.FishableId, pike.Encyclopedia.LureBits, pike.Encyclopedia.SpawnPointsBits1));
        Assert.DoesNotContain(pike.FishingSlot, slot => slot.Id == 1);
        Assert.Equal(InvalidFishingSlotId, await client.Refuse(Catch(1, Biscuit)));

        // Nobody said what shall become of the pike: it is kept.
        Assert.Equal(3, (await client.Ask(Catch(2, Biscuit))).Energy.Amount);
        // The herring gets place 2 because the pike was moved to place 1 when slot 2 was caught.
        Assert.Equal(2, Assert.Single((await client.Ask(new CollectFishableRequest())).FishingStorage).Id);
        await client.Succeed(Catch(3, lure: 0));
        Assert.Equal(FishingStorageLimitReached, await client.Refuse(new CollectFishableRequest()));
        // Id 0 is the temporary place. The herring refused by the full hold stays there instead of
        // being lost.
        Assert.Equal([(0, Herring), (1, Pike), (2, Herring)],
            (await client.Ask(new PlayerGameStateRequest())).FishingStorage.Select(fish => (fish.Id, fish.FishableId)));

        // A full hold does not stop further catches, but energy does: 3 were left after slot 2,
        // and slots 3, 4 and 5 use them up. Fishing without naming a lure thus costs energy too.
        await client.Succeed(Catch(4, Biscuit));
        await client.Succeed(Catch(5, Biscuit));
        Assert.Equal(InvalidEnergyAmount, await client.Refuse(Catch(6, Biscuit)));
    }

    [Fact]
    public async Task Sold_stars_complete_a_mission_whose_follower_waits_for_the_cooldown()
    {
        await using var server = await TestServer.Start(FishingDesign.Game);
        var client = await server.Join();
        await client.Succeed(BuySlot(FreeSlot));
        // Worth 250 × 0.1 × 2 = 50 silver and two stars. The 100 g fish brings 10 silver and one
        // star, just enough for the goal of 3.
        await client.Succeed(AddHerring(250));
        await client.Succeed(AddHerring(100));

        var first = await client.Ask(Sell(1));
        Assert.Equal([Item(Silver, 50)], first.Item);
        Assert.Equal((2, 3), (first.Mission.CurrentAmount, first.Mission.TargetAmount));
        Assert.Equal(FishingSlotIsEmpty, await client.Refuse(Sell(1)));

        var last = await client.Ask(Sell(2));
        Assert.Equal([Item(Silver, 60), Item(Crate, 1)], last.Item.OrderBy(item => item.InventoryGroupId));
        // The pike mission is already set up in the same answer, but its start lies the full
        // cooldown ahead.
        Assert.Equal((Pike, 0, server.Now + 120),
            (last.Mission.FishId, last.Mission.CurrentAmount, last.Mission.StartTime));
        Assert.Equal((1, 60L), (last.Encyclopedia.AmountMissionsCompleted, last.Encyclopedia.TotalFishSilverEarned));

        await client.Succeed(new AddFishableCatchCheatRequest { FishableId = Pike });
        // The pike would fit the new mission, yet it earns no progress before the start time.
        Assert.Null((await client.Ask(Sell(1))).Mission);
        var skipped = await client.Ask(new SkipFishMissionSlotRequest { BoatId = Boat, SlotId = FreeSlot });
        // Skipping the wait costs 2 of the 10 gems. Asking for a slot already owned then succeeds
        // and leaves its mission as it was.
        Assert.Equal([Item(Gems, 8)], skipped.Item);
        Assert.Equal(skipped.FishingMission, (await client.Ask(BuySlot(FreeSlot))).FishingMission);
    }
}
