using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>"Show me" for quests that ask for orders: flies to the board and points at it.</summary>
static class OrderBoardGuidance
{
    public static Guidance For(OrderboardSlotType board) => new(board.Name, async controller =>
    {
        if ((board.Site ?? board.PlaceOf(0)) is not { } site) return false;
        var place = controller.Get<IBalancingDataService>().Current.WorldSlots[site.SlotId].Position.ToVector3();
        if (!await controller.Get<IGameCamera>().FocusAsync(place)) return false;
        await controller.Get<IGuidanceService>().ShowGuidanceArrowAtPositionAsync(place);
        return true;
    });
}
