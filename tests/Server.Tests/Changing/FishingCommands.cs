/*
 * Supplies the fishing requests, from catching and selling to missions and the encyclopedia, for
 * the inherited checks to run against the FishingDesign game. Steps in Before put a fish, a lure
 * or a running mission in place, and a refused variant usually differs from the accepted request
 * in one argument, so its status points at that argument.
 */
using Kestrel.Tidewood.Design;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.FishingDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class FishingCommands : ChangingCommands
{
    protected override DesignData Design => FishingDesign.Game;

    protected override ChangingCommand[] Cases =>
    [
        new(Catch(1, Biscuit))
        {
            // Lure 99 is unknown, whereas Worm is a known lure the player has none of, hence
            // NotEnoughResources. The next case adds one and the same catch succeeds.
            Refused =
            {
                { Catch(99, Biscuit), InvalidFishingSlotId },
                { Catch(1, 99), InvalidLureId },
                { Catch(1, Worm), NotEnoughResources },
            },
        },
        new(Catch(1, Worm)) { Case = "with a worm", Before = [TestDesign.Add(Worms, 1)] },
        new(new CollectFishableRequest()) { Before = [Catch(1, Biscuit)] },
        new(new ClearFishingStorageRequest())
        {
            Before = [Catch(1, Biscuit)],
            Refused = { { new ClearFishingStorageRequest { FishingStorageId = 1 }, FishingSlotIsEmpty } },
        },
        new(Sell(1))
        {
            Before = [BuySlot(FreeSlot), AddHerring(200)],
            Refused = { { Sell(2), FishingSlotIsEmpty }, { Sell(3), InvalidFishingStorageId } },
        },
        new(BuySlot(PaidSlot))
        {
            Refused = { { BuySlot(LateSlot), PlayerLevelTooLow }, { BuySlot(99), InvalidFishingSlotId } },
        },
        new(new SkipFishMissionSlotRequest { BoatId = Boat, SlotId = FreeSlot })
        {
            // Gives the mission 120 seconds first, so that there is waiting time to skip.
            Before = [SetMission(seconds: 120)],
            Refused = { { new SkipFishMissionSlotRequest { BoatId = Boat, SlotId = PaidSlot }, InvalidFishingSlotId } },
        },
        new(new FlagFishEncyclopediaEntryAsSeenRequest { FishableId = Herring })
        {
            // An entry can be flagged once its fish is owned: Herring is added here, Pike is not.
            Before = [AddHerring(100)],
            Refused = { { new FlagFishEncyclopediaEntryAsSeenRequest { FishableId = Pike }, InvalidFishableId } },
        },
        new(new ClaimTimerLureRequest()),
        new(AddHerring(100)),
        new(SetMission(seconds: 0)) { Refused = { { SetMission(seconds: -1), InvalidTimeAmount } } },
    ];
}
