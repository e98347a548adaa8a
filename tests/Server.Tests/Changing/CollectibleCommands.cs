/*
 * Tests the spawn zones where things are collected, and the lucky treats. A zone goes from started
 * to stopped, so the steps in Before put it into the state that the request needs, and the
 * refusals try the actions that don't fit that state. The info request has a case too, because it
 * changes the world once enough time has passed.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.CollectibleDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class CollectibleCommands : ChangingCommands
{
    protected override DesignData Design => CollectibleDesign.Game;

    /// <summary>
    /// Of 2 treats, using 2 works and 3 is more than the player has. Using 4 is refused for the
    /// amount itself, so that rule is checked before the stock.
    /// </summary>
    protected override ChangingCommand[] Cases =>
    [
        Arranged(async scenario =>
        {
            // The first request settles what is due now. After a whole Period the second has
            // something new to record, which the shared test demands.
            await scenario.Player.Ask(Info);
            scenario.Wait(Period);
            return Info;
        }),
        new(Start(Cove))
        {
            Refused =
            {
                { Start(Beach), InvalidSpawnZoneAction },
                { Start(Reef), InvalidSpawnZoneAction },
                { Stop(Cove), InvalidSpawnZoneAction },
            },
        },
        new(Stop(Cove))
        {
            Before = [Start(Cove), QuestDesign.Start(Errand), QuestDesign.Finish(Errand)],
            Refused = { { Stop(Beach), InvalidSpawnZoneAction }, { Start(Cove), InvalidSpawnZoneAction } },
        },
        new(Collect(Cove, 5))
        {
            Before = [Start(Cove)],
            Refused = { { Collect(Beach, 5), InvalidSpawnPointId }, { Collect(9, 5), InvalidSpawnZoneId } },
        },
        new(new SkipSpawnSystemCooldownRequest { SpawnSystemId = Shells }) { Before = [Info] },

        new(new ClaimLuckyTreatRequest()),
        new(Use(Treat, 2))
        {
            Before = [TestDesign.Add(Treat, 2)],
            Refused =
            {
                { Use(Treat, -1), InvalidInventoryItemAmount },
                { Use(Treat, 4), InvalidInventoryItemAmount },
                { Use(Treat, 3), NotEnoughResources },
                { Use(TestDesign.Coins, 1), InvalidItemId },
            },
        },
        new(new ChangeLuckyTreatDogNameRequest { Name = "Pickle" })
        {
            // Four spaces don't count towards the length of the name.
            Refused = { { new ChangeLuckyTreatDogNameRequest { Name = "    " }, NameTooShort } },
        },
    ];
}
