/*
 * Defines how the game reads and changes the market boats' missions, and which events tell of a
 * change. The lookups answer from what the server has already sent, while the two async calls ask
 * the server and report the outcome as a RequirementStatus. The extensions at the end test whether
 * a mission has started and whether a slot group is open.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Fishing.Missions;

/// <summary>The whole list of missions was replaced.</summary>
public sealed record FishingMissionsUpdatedEvent : IGameEvent;

/// <summary>
/// Sent when one mission is added or replaced. An update that comes before any list raises
/// FishingMissionsUpdatedEvent instead, so a display that must stay current listens to both.
/// </summary>
public sealed record SingleFishingMissionUpdatedEvent(FishMissionParam NewMissionParam) : IGameEvent;

/// <summary>A mission as its item shows it.</summary>
public sealed record FishingMissionData(
    int MissionSlotId, int CooldownEndTimestamp, int MaxProgress, int CurrentProgress, string FishIconReference,
    int MarketBoatId, int MissionId);

/// <summary>What the market boats ask for. A slot is unlocked exactly when it has a mission.</summary>
public interface IFishingMissionService
{
    void SetFishingMissionData(IEnumerable<FishMissionParam> missions);

    void UpdateFishingMission(FishMissionParam mission);

    bool TryGetMissionByMarketBoatIdAndSlotId(
        int boatId, int slotId, [NotNullWhen(true)] out FishMissionParam? mission);

    bool TryGetMissionsByMarketBoatId(int boatId, out FishMissionParam[] missions);

    bool TryGetFishingMissionDataByMarketBoatIdAndSlotId(
        int boatId, int slotId, [NotNullWhen(true)] out FishingMissionData? data);

    /// <summary>
    /// CooldownEndTimestamp is filled from the mission's StartTime.
    /// </summary>
    bool TryGetFishingMissionDataFromServerData(
        FishMissionParam mission, [NotNullWhen(true)] out FishingMissionData? data);

    /// <summary>
    /// Met also when the cooldown had already run out, in which case nothing is paid.
    /// </summary>
    Task<RequirementStatus> SkipMissionCooldownAsync(int boatId, int slotId);

    Task<RequirementStatus> BuyMissionSlotAsync(int boatId, int slotId, IReadOnlyList<ItemTransaction> costs);
}

public static class FishMissionParamExtensions
{
    /// <summary>Before its start, the slot is cooling down.</summary>
    public static bool IsMissionActive(this FishMissionParam mission, ITimeService time) =>
        time.CurrentUtcTimestampInt >= mission.StartTime;

    /// <summary>
    /// A group without a related event is open at all times, and one with an event only while that
    /// event is active.
    /// </summary>
    public static bool IsMissionSlotGroupActive(this FishMarketMissionSlotGroup group, IEventService events) =>
        group.RelatedEvent is not { } related || events.TryGetActiveEventByBalancingId(related, out _);
}
