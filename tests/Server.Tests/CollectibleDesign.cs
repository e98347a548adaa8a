/*
 * Builds the small game design on which the collectible tests run and the requests they send. A
 * three-day event carries one spawn system with three zones, and a treat has a container to say
 * what it pays and two counters to limit its claims; With lays all this over the design of
 * TestDesign. The request helpers fill in the id of the spawn system, so that a test names only a
 * zone and a point.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Coins that appear on three days of a fair, and a dog whose treats always bring double.</summary>
static class CollectibleDesign
{
    /// <summary>
    /// Period is in seconds and is the reset timer of the spawn system, so tests derive both their
    /// waiting times and the price of a skip from it. Errand is the quest whose end closes Cove and
    /// opens Reef.
    /// </summary>
    public const int Shells = 1, Period = 300, Errand = 90;

    /// <summary>The zones: one starts by itself, one when asked until a quest is finished, one after that.</summary>
    public const int Beach = 1, Cove = 2, Reef = 3;

    /// <summary>
    /// The id serves twice: for the resource a player holds and for the random container that says
    /// what it pays. It must stand above Game, because static initializers run in textual order and
    /// Game reads it.
    /// </summary>
    public static readonly InventoryItemData Treat = new(6, 90);

    public static DesignData Game { get; } = With(
        new()
        {
            Events = [new() { Id = new(1), Kind = EventKind.ThemedEvent }],
            Calendar = [new() { Id = new(1), Event = new(1), Days = 3 }],
            Quests = [QuestDesign.Quest(Errand, new(QuestTaskKind.AutoComplete))],
            ResetTimers = [new() { Id = new(90), ResetTimer = Period }],
            SpawnSystemContainers = [new() { Id = new(1), Items = [new(Coins, 7)] }],
            SpawnSystemDefinitions =
            [
                new()
                {
                    // The 90 is the reset timer above. The action counter with the same number
                    // belongs to another catalogue and has nothing to do with spawning.
                    Id = new(Shells), EventId = new(1), RespawnTimerId = new(90),
                    SpawnerZones =
                    [
                        Zone(Beach, 1, 2, 3, 4) with { MaxSpawnPoints = 3 },
                        Zone(Cove, 5) with { NeedsManualStart = true, CanBeStopped = true },
                        Zone(Reef, 6) with { NeedsManualStart = true, CanBeStopped = true },
                    ],
                    SpawnZoneInformation =
                    [
                        new() { ZoneId = Cove, ConditionsToDisable = [new(QuestLists.Story, Errand)] },
                        new() { ZoneId = Reef, ConditionsToEnable = [new(QuestLists.Story, Errand)] },
                    ],
                },
            ],

            FeatureUnlocks = [new() { Id = FeatureUnlockType.Doghouse }],
            Resources = [new() { Id = new(Treat.Id), InventoryGroup = Treat.Group }],
            PlayerActionCounters = [new() { Id = new(90), Counter = 1 }, new() { Id = new(91), Counter = 1 }],
            RandomResourceContainers = [new() { Id = new(Treat.Id), Content = [new() { Item = Coins, Amount = 5 }] }],
        },
        TestDesign.Game.Constants with
        {
            LuckyTreatDoubleRewardChance = 1,
            LuckyTreats = new()
            {
                Regular = new(Treat.Id), ClaimCounter = new(90), MaxAmountOfUsableDogTreatsAtOnce = 3,
                Community = new(Treat.Id), CommunityClaimCounter = new(91),
            },
        },
        TestDesign.Game.Start with { Features = [FeatureUnlockType.Doghouse] });

    public static SpawnSystemInfoRequest Info => new() { SpawnSystemId = Shells };

    public static InitSpawnSystemRequest Start(int zone) => new() { SpawnSystemId = Shells, SpawnZoneId = zone };

    public static ClearSpawnSystemRequest Stop(int zone) => new() { SpawnSystemId = Shells, SpawnZoneId = zone };

    public static CollectSpawnPointRequest Collect(int zone, int point) =>
        new() { SpawnSystemId = Shells, SpawnZoneId = zone, SpawnPointId = point };

    /// <summary>
    /// A single request may use several treats, up to the three that the constants allow at once.
    /// </summary>
    public static UseLuckyTreatRequest Use(InventoryItemData item, int amount) =>
        new() { ResourceId = item.Id, Amount = amount };

    /// <summary>
    /// Gives a zone room for one point at a time, which pays from container 1, that is 7 coins.
    /// Beach raises the room to 3 but has four points, so one of them stays empty even when the
    /// zone is full.
    /// </summary>
    static SpawnerZone Zone(int id, params int[] points) => new()
    {
        ZoneId = id, MaxSpawnPoints = 1, RespawnAmount = 1, ItemContainers = [new() { ItemContainerId = new(1) }],
        SpawnPoints = [.. points.Select(point => new SpawnPoint { SpawnPointId = new(point) })],
    };
}
