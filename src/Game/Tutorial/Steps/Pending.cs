/*
 * Lets a guidance hide the tutorial widget through its service, and wait for the event that an
 * order board item was fulfilled.
 */
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

static class Pending
{
    public static void HideTutorialWidgetAction(this GuidanceController guidance) => guidance.Get<ITutorialService>().HideTutorialWidget();

    public static HeardCondition OrderBoardItemFulfilledCondition(this GuidanceController guidance) => guidance.Hear<Game.Quests.OrderBoards.OrderBoardItemFulfilled>();
}
