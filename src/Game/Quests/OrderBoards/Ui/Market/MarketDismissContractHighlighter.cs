using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;

/// <summary>Lets the dismiss button wiggle for young players who are stuck, until they have learnt to use it.</summary>
sealed class MarketDismissContractHighlighter(Id<OrderboardSlotType> board) : Component
{
    const int MinPlayerLevel = 4, MaxPlayerLevel = 10, MaxDismissedOrderCount = 2;

    Tween? wiggle;

    public bool IsHighlighted => wiggle is { IsActive: true };

    int Level => Get<IPlayerService>().PlayerLevel.Current;

    int Count
    {
        get => Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.DismissedUndoableOrdersCountKey);
        set => Get<IRemoteKeyValueStorageService>().Set(RemoteKeys.DismissedUndoableOrdersCountKey, value);
    }

    /// <summary>Only orders count that the player couldn't have delivered.</summary>
    public void CountDismissal(OrderParam order)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        if (Level >= MinPlayerLevel && !order.CanOrderBeFulfilled(now, Get<IPlayerInventoryService>())) Count++;
    }

    public void CheckHighlightConditions()
    {
        var shouldWiggle = IsEnabled && Level is >= MinPlayerLevel and <= MaxPlayerLevel
            && !Get<IOrderBoardService>().CanBeAnyOrderFulfilled(board.Value) && Count <= MaxDismissedOrderCount;
        if (shouldWiggle && IsHighlighted) return;
        // A wiggle that was cut short while the button was hidden has left it askew.
        wiggle?.Kill();
        Object.Rotation = Quaternion.Identity;
        if (shouldWiggle)
            wiggle = Tween.Turn(Object, Tilt(.08f), .3f, Ease.InOutSine, Tilt(-.08f)).Repeat(backAndForth: true);
    }

    protected override void OnEnabled() => CheckHighlightConditions();

    static Quaternion Tilt(float angle) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
}
