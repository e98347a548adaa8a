using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;

/// <summary>New players watch a ship sail or a plane take off, and no dialog hides that from them.</summary>
sealed class VehicleDepartures : GameService
{
    /// <summary>For a vehicle whose view never sets off, such as one far out of sight.</summary>
    const double LongestWait = 8;

    /// <summary>What the game would show by itself waits as well.</summary>
    public void SeeOff(OrderboardSlotType board, int orderId) => Guard.InBackground(() =>
        Get<IUiStackingService>().KeepQueueWaitingAsync(UntilSeenOffAsync(board, orderId)));

    public Task UntilSeenOffAsync(OrderboardSlotType board, int orderId = 0)
    {
        var id = board.SpawnEntityForEachOrder ? orderId : 0;
        if (!Get<IDeliveryAnimationLevels>().IncludePlayer(board)
            || Get<OrderBoardEntities>().Find(board.Id.Value, id) is not { } vehicle) return Task.CompletedTask;
        var since = Loop.Now;
        return Loop.Until(() => !VehicleRound.IsInSight(vehicle) || Loop.Now - since > LongestWait);
    }
}
