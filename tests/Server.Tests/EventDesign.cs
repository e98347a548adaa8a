/*
 * Holds the game design that the event tests run on, made by adding three events and their
 * calendar to TestDesign through With. The fair has the detailed rules: loaves are its points, its
 * thresholds say which totals pay which prizes, and the conversion rates say how many coins a
 * leftover loaf or candle brings. Deliver makes the request that hands in loaves.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>
/// A fair on the first three days, whose ladder takes loaves and begins with presents, a survey, and an island.
/// </summary>
static class EventDesign
{
    public const int Fair = 1, Survey = 2, Isle = 3, Day = TimeUnits.Day;

    /// <summary>The runs of the first cycle.</summary>
    public const int FairRun = 1001, SurveyRun = 1002;

    /// <summary>A present that is of no use after the fair.</summary>
    static readonly InventoryItemData Candle = new(Loaf.Group, 12);

    public static DesignData Game { get; } = With(new()
    {
        Events =
        [
            new()
            {
                Id = new(Fair), Kind = EventKind.ThemedEvent, ThresholdEventId = new(1),
                EventResource = [new(Loaf.Id), new(Candle.Id)],
            },
            new() { Id = new(Survey), Kind = EventKind.TakeSurvey },
            new() { Id = new(Isle), Kind = EventKind.MysteryIslandEvent },
        ],
        Resources =
        [
            new() { Id = new(Loaf.Id), InventoryGroup = Loaf.Group, ConversionRate = [new(Coins, 2)] },
            new() { Id = new(Candle.Id), InventoryGroup = Candle.Group, ConversionRate = [new(Coins, 5)] },
        ],
        BuildingGrounds = [new() { Id = new(Isle), RelatedEventId = new(Isle), Opening = new() { Expansions = [1] } }],
        Calendar =
        [
            new() { Id = new(1), Event = new(Fair), Days = 3 },
            new() { Id = new(2), Event = new(Survey) },
            new() { Id = new(3), Event = new(Isle) },
        ],
        ThresholdEvents =
        [
            new()
            {
                Id = new(1),
                PointsType = Loaf,
                LevelBrackets =
                [
                    new()
                    {
                        // Each step gives the points needed beyond the one before, so the totals
                        // are 10, 30 and 60. After the last step the ladder goes back to step 2,
                        // counted from 1, so 20 more make 80 and 30 more make 110. One delivery
                        // takes at most 100 points.
                        LevelBracketId = 1, LoopStartIndex = 2, DeliveryCap = 100,
                        Threshold =
                        [
                            new()
                            {
                                // This step costs no loaves, so a first delivery counts on from 10
                                // points.
                                AdditionalRequiredPoints = 10, FreeReward = true,
                                ThresholdReward = [new(Gems, 1), new(Candle, 4)],
                            },
                            Step(20, gems: 10), Step(30, gems: 100),
                        ],
                    },
                ],
            },
        ],
    });

    /// <summary>
    /// With zero points the server takes all the loaves held, up to the cap.
    /// </summary>
    public static DeliverEventThresholdPointsRequest Deliver(int points, int run = FairRun) =>
        new() { EventId = run, PointsToDeliver = points };

    static EventThreshold Step(int points, int gems) =>
        new() { AdditionalRequiredPoints = points, ThresholdReward = [new(Gems, gems)] };
}
