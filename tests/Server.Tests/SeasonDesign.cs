/*
 * Builds a game design with one season festival for the season tests, and the request that claims
 * its rewards. Step and Level make the thresholds, 10 points apart, and Task makes the quests of
 * the daily slot, each worth 10 points, so one finished quest moves a player on by one threshold.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>A season on the first three days of every other cycle, with one daily slot.</summary>
static class SeasonDesign
{
    public const int Run = 1001;

    /// <summary>
    /// Computed at each read, so Game can use it whatever the order of the static members.
    /// </summary>
    public static InventoryItemData Points => new(InventoryGroupType.Currencies, 18);
    public static InventoryItemData Pass => new(InventoryGroupType.Currencies, 19);

    public static DesignData Game { get; } = TestDesign.With(new()
    {
        Resources = [Resource(Points), Resource(Pass)],
        Events = [new() { Id = new(1), Kind = EventKind.SeasonFestival, EventTypeId = new("seasonFestivals", 1) }],
        Calendar = [new() { Id = new(1), Event = new(1), Days = 3, EveryCycles = 2 }],
        SeasonFestivals =
        [
            new()
            {
                Id = new(1), PointsType = Points, PassType = Pass,
                QuestSlot = [new() { SlotId = 1, Type = QuestSlotKind.Daily }],
                Threshold = [Step(0), Step(10), Step(20), Level(30), Level(40)],
            },
        ],
        SeasonFestivalQuests = [Task(1), Task(2)],
    });

    /// <summary>
    /// The default of -1 matches no threshold in the design, so only the free reward is asked for.
    /// </summary>
    public static ClaimSeasonFestivalRewardsRequest Claim(int free, int premium = -1, int run = Run) =>
        new() { EventId = run, Threshold = free, PassThreshold = premium };

    static ResourceType Resource(InventoryItemData item) => new() { Id = new(item.Id), InventoryGroup = item.Group };

    static SeasonThreshold Step(int points) => new()
    {
        RequiredPoints = points, ThresholdReward = new(TestDesign.Gems, 1),
        ThresholdPassReward = [new(TestDesign.Gems, 10)],
    };

    /// <summary>
    /// Keeps the free gem of Step but trades the pass reward for a vault reward of as many gems as
    /// points, such as 30 gems at 30 points.
    /// </summary>
    static SeasonThreshold Level(int points) =>
        Step(points) with { ThresholdPassReward = [], VaultRewards = [new(TestDesign.Gems, points)] };

    static SeasonFestivalQuestType Task(int id) => new()
    {
        Id = new(id), SlotId = 1, Reward = [new(Points, 10)],
        Task = [new() { Goal = new(QuestTaskKind.EarnResource, Item: TestDesign.Gems) }],
    };
}
