/*
 * Tests events: seeing them, delivering to them, surveys, the ground they unlock, converting their
 * resources and the cheats that control them. FairRun and SurveyRun name single runs of an event,
 * while Fair and Survey name the designs behind them, so requests with an EventId take the former
 * and those with a BalancingId the latter.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.EventDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class EventCommands : ChangingCommands
{
    protected override DesignData Design => EventDesign.Game;

    protected override ChangingCommand[] Cases =>
    [
        new(new SetEventAsSeenRequest { EventId = FairRun })
        {
            // No run has the id 7.
            Refused = { { new SetEventAsSeenRequest { EventId = 7 }, InvalidEventId } },
        },
        new(new EventThresholdInfoRequest()),
        new(Deliver(10))
        {
            Before = [TestDesign.Add(TestDesign.Loaf, 10)],
            Refused =
            {
                { Deliver(-1), InvalidInventoryItemAmount },
                { Deliver(10, SurveyRun), InvalidEventId },
                { Deliver(10, FairRun + 1000), EventIsNotRunning },
            },
        },
        new(new MarkSurveyAsCompletedRequest { EventId = SurveyRun, BalancingId = Survey })
        {
            // The ids of the fair match each other, so it is refused for not being a survey.
            Refused =
            {
                { new MarkSurveyAsCompletedRequest { EventId = FairRun, BalancingId = Fair }, InvalidEventId },
            },
        },
        new(new UnlockBuildingGroundRequest { BuildingGroundId = Isle })
        {
            // Home isn't a ground that can be unlocked this way, unlike Isle.
            Refused =
            {
                { new UnlockBuildingGroundRequest { BuildingGroundId = TestDesign.Home }, InvalidBuildingGroundId },
            },
        },
        new(new ConvertEventResourcesRequest { EventId = { FairRun } })
        {
            // A duration of 0 ends the fair, since resources can be converted only after the
            // event. The survey is still running and is refused.
            Before = [new UpdateEventCheatRequest { EventId = FairRun, Duration = 0 }],
            Refused = { { new ConvertEventResourcesRequest { EventId = { SurveyRun } }, EventIsRunning } },
        },
        new(new CreateEventCheatRequest { BalancingId = Fair, Duration = 60 })
        {
            // The design is the valid one, so only the negative duration is refused.
            Refused = { { new CreateEventCheatRequest { BalancingId = Fair, Duration = -1 }, InvalidTimeAmount } },
        },
        new(new UpdateEventCheatRequest { EventId = FairRun, Duration = 60 }),
        new(new SetEventThresholdPointsCheatRequest { EventId = FairRun, Points = 35 }),
    ];
}
