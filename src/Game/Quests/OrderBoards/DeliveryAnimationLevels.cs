using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>
/// New players are shown where their delivery goes: up to a level, which differs from board to board.
/// </summary>
public interface IDeliveryAnimationLevels
{
    bool IncludePlayer(OrderboardSlotType board);

    /// <summary>Counts instead of the board's own level, until other design data is loaded.</summary>
    void SetBuildingDeliveryAnimationMaximumPlayerLevel(Id<OrderboardSlotType> board, int level);
}

sealed class DeliveryAnimationLevels : GameService, IDeliveryAnimationLevels
{
    readonly Dictionary<Id<OrderboardSlotType>, int> replaced = [];

    public bool IncludePlayer(OrderboardSlotType board) => Get<IPlayerService>().PlayerLevel.Current
        <= replaced.GetValueOrDefault(board.Id, board.BuildingDeliveryAnimationMaximumPlayerLevel);

    public void SetBuildingDeliveryAnimationMaximumPlayerLevel(Id<OrderboardSlotType> board, int level) =>
        replaced[board] = level;

    protected override void Initialize() => Get<IBalancingDataService>().Watch(_ => replaced.Clear());
}
