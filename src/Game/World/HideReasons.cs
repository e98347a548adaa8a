/*
 * Names the single bits of DisabledType with which the game's features hide a view, so that
 * several reasons can be told apart in one value.
 */
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World;

/// <summary>The game's reasons to hide a view. Only the feature that owns one may set or clear it.</summary>
public static class HideReasons
{
    /// <summary>
    /// One bit each, so reasons combine and clear independently: TargetMissing with TargetMoving is
    /// 4 | 8 = 12, and clearing the latter leaves 4. A new reason needs a bit of its own.
    /// </summary>
    public const DisabledType
        SeamlessZoom = (DisabledType)(1 << 0),
        TargetMissing = (DisabledType)(1 << 2),
        TargetMoving = (DisabledType)(1 << 3),
        NotInGuild = (DisabledType)(1 << 4),
        VisitingOtherPlayer = (DisabledType)(1 << 5),
        Guidance = (DisabledType)(1 << 7),
        IslandFlag = (DisabledType)(1 << 8),
        EventNotRunning = (DisabledType)(1 << 9),
        FeatureLocked = (DisabledType)(1 << 10),
        FishingShipMoving = (DisabledType)(1 << 11),
        FishReeling = (DisabledType)(1 << 12),
        FishingShipDistance = (DisabledType)(1 << 13),
        NotInFishingMode = (DisabledType)(1 << 14),
        QuestStatus = (DisabledType)(1 << 15),
        FishingShipNoMovementDestination = (DisabledType)(1 << 16),
        VehicleUnderWay = (DisabledType)(1 << 17);
}
