/*
 * Builds the small game design that the fishing tests run on, together with short makers for their
 * requests. Game lays fishing data over the shared test design and opens the fishing feature from
 * the start. The private helpers at the end fill in fish, spawn points, missions and boat slots
 * from a bare id, so the numbers that tests calculate with are kept there. Changing a weight,
 * price, timer or limit here shifts the expected values in the tests.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Progression;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Herrings take biscuits and pikes take worms. The hold has two places, and research opens a reef.</summary>
static class FishingDesign
{
    /// <summary>
    /// Ids are counted per kind, so Herring, Biscuit and Bay can all be 1. A fish id also serves as
    /// the id of its mission, and Chart names both the research and the buff it grants.
    /// </summary>
    public const int Herring = 1, Pike = 2, Biscuit = 1, Worm = 2, Bay = 1, Reef = 2, Chart = 50, Stay = 600;
    public const int Boat = 1, FreeSlot = 1, PaidSlot = 2, LateSlot = 3;

    /// <summary>
    /// Must stay above Game: static initializers run from top to bottom, and Game reads these three
    /// while it is built.
    /// </summary>
    public static readonly InventoryItemData Silver = new(6, 50), Places = new(7, 51), Worms = new(9, 52);

    /// <summary>
    /// The shared design is written as TestDesign.Game since plain Game means this property, which
    /// is still null during its own initialization.
    /// </summary>
    public static DesignData Game { get; } = With(
        new()
        {
            Resources =
            [
                .. new[] { Silver, Places, Worms }.Select(item =>
                    new Design.Items.ResourceType { Id = new(item.Id), InventoryGroup = item.Group }),
            ],
            Energies = [new() { Id = new(1), RegenerationInterval = 3600, RegenerationMaxAmount = 8 }],
            ResetTimers = [new() { Id = new(1), ResetTimer = 60 }],
            Fishables = [Fish(Herring), Fish(Pike)],
            FishingLures =
            [
                new() { Id = new(Biscuit), IndexSlot = 1, EnergyId = new(1) },
                new() { Id = new(Worm), IndexSlot = 2, LureId = new(Worms.Id) },
            ],
            FishableContainers =
            [
                new()
                {
                    // Weights are looked up by the IndexSlot of the lure, with index 0 for no
                    // lure. A worm has slot 2, where herring weighs 0 and pike 1, so the catch is
                    // certain to be a pike; at 0 and 1 only herring can bite. This keeps the tests
                    // free of chance.
                    Id = new(1), ExpirationTimer = Stay,
                    Fishables =
                        [new() { Id = new(Herring), Weight = [1, 1, 0] }, new() { Id = new(Pike), Weight = [0, 0, 1] }],
                },
            ],
            FishingSpawnPoints = [Point(Bay), Point(Reef)],
            FishingTerritories =
                [new() { Id = new(1), SpawnPoints = [new(Bay)] }, new() { Id = new(2), SpawnPoints = [new(Reef)] }],
            Buffs =
            [
                new()
                {
                    // The buff points at the reef's spawn point, which is not a default one, so
                    // the reef gets fish only after the research has granted the buff.
                    Id = new(Chart), Context = BuffContext.Fishing, Target = BuffTarget.FishingSpawnpointId,
                    TargetId = new("fishingSpawnPoints", Reef),
                },
            ],
            Researches = [new() { Id = new(Chart), ResearchLevel = [new() { Id = 1, EffectBuffId = [new(Chart)] }] }],
            FishingMissions = [Mission(Herring), Mission(Pike)],
            FishingMissionBoats =
            [
                new()
                {
                    // The three slots differ in how they are opened: the first is free, the second
                    // costs 10 coins and the third needs player level 2.
                    Id = new(Boat),
                    MissionSlot =
                    [
                        Slot(FreeSlot),
                        Slot(PaidSlot) with { Costs = new(Coins, 10) },
                        Slot(LateSlot) with { Requirements = new() { MinPlayerLevel = 2 } },
                    ],
                },
            ],
        },
        TestDesign.Game.Constants with
        {
            FishingMaxSlotAmount = 3,
            Fishing = new()
            {
                StorageSlots = Places, StartItems = [new(Places, 2)], DefaultLure = new(Biscuit),
                LureTimer = new(1), FreeLure = [new(Worms, 1)],
            },
        },
        TestDesign.Game.Start with { Features = [FeatureUnlockType.Fishing] });

    /// <summary>
    /// Lure 0 stands for choosing none, which is not the same as naming the default biscuit.
    /// </summary>
    public static CatchFishableRequest Catch(int slot, int lure) =>
        new() { FishingSlotId = slot, LureBalancingId = lure };

    /// <summary>
    /// Places in the hold count from 1.
    /// </summary>
    public static SellFishableRequest Sell(int place) => new() { FishingStorageId = place };

    public static BuyFishMissionSlotRequest BuySlot(int slot) => new() { BoatId = Boat, SlotId = slot };

    public static AddFishableCatchCheatRequest AddHerring(int grams) => new() { FishableId = Herring, Weight = grams };

    public static SetFishingMissionCheatRequest SetMission(int seconds) => new()
    {
        BoatId = Boat, SlotId = FreeSlot, MissionId = Herring,
        ProgressToTargetOffset = -99, RemainingSecondsUntilStart = seconds,
    };

    /// <summary>One star and 1 silver for 10 g; from 200 g on two stars and twice that.</summary>
    static FishableType Fish(int id) => new()
    {
        Id = new(id), MinWeight = 100, MaxWeight = 300, StandardDeviationValue = 50, BaseRarity = 1,
        BaseSellItem = Silver, BaseSellValue = .1,
        RarityUpgrades = [new() { UpgradeThreshold = 200, RarityUpgradeMultiplier = 2 }],
    };

    /// <summary>
    /// Two fish per point, but FishingMaxSlotAmount allows 3 in all: the bay alone holds 2, bay and
    /// reef together 3 instead of 4.
    /// </summary>
    static FishingSpawnPointType Point(int id) =>
        new() { Id = new(id), IsDefault = id == Bay, MaxFishableContainerAmount = 2, FishableContainers = [new(1)] };

    /// <summary>
    /// Three stars are reached by one herring of 200 g or more and one lighter fish. The follower
    /// starts 120 seconds after completion.
    /// </summary>
    static FishingMissionType Mission(int fish) => new()
    {
        Id = new(fish), FishableId = new(fish), Scripted = fish == Herring, StarGoal = 3, Cooldown = 120,
        Reward = [new(Crate, 1)],
    };

    static MissionSlot Slot(int id) =>
        new() { MissionSlotId = id, Mission = [new() { MissionId = new(Herring) }, new() { MissionId = new(Pike) }] };
}
