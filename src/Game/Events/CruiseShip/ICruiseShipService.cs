using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

/// <summary>The guild's missions have changed, or one has finished cooling down.</summary>
public sealed record GuildCruiseShipMissionsUpdated : IGameEvent;

/// <summary>The quest of the player's mission has come, changed or gone.</summary>
public sealed record CruiseShipQuestUpdatedEvent : IGameEvent;

/// <summary>The deadline of the player's mission has come before it was completed.</summary>
public sealed record CruiseShipMissionFailedEvent : IGameEvent;

/// <summary>What the toast of a completed or failed mission shows.</summary>
public sealed record CruiseShipMissionInGameNotificationData(
    string IconRef, QuestParam QuestParam, long StartingValue, long EndValue, long MaxValue);

/// <summary>
/// The missions that a guild shares while the cruise runs. They are unknown until their dialog is first opened.
/// Tasks fail with the server's refusal unless they say otherwise.
/// </summary>
public interface ICruiseShipService
{
    string CruiseShipReference { get; }
    Id<WorldSlotType> CruiseShipWorldSlotId { get; }
    EventType CruiseShipTournamentEventBalancingAsset { get; }
    string CruiseShipTournamentNotRunningLocaKey { get; }
    int CruiseShipTournamentSubLeagueAmount { get; }
    bool IsCruiseShipEventActive { get; }

    /// <summary>When the daily limit begins anew.</summary>
    int NextCycleUpdateTimestamp { get; }

    IReadOnlyList<GuildCruiseShipMissionParam> CurrentMissions { get; }

    /// <summary>Refreshes the missions first, and ends with the dialog. It shows a refusal itself.</summary>
    Task OpenCruiseShipMissionDialogAsync();

    Task RequestCruiseShipMissionInfoAsync();

    /// <summary>If somebody else was quicker, the player is told so.</summary>
    /// <param name="buyMission">Beyond the daily limit, for gems.</param>
    Task PickMissionAsync(int serverMissionId, bool buyMission);

    Task SkipMissionCooldownAsync(int serverMissionId);

    /// <summary>Collects the reward of the player's mission.</summary>
    Task CompleteMissionAsync();

    /// <summary>Gives up the player's mission.</summary>
    Task RemoveMissionAsync();

    /// <summary>Reports the player's mission whose time ran out.</summary>
    Task FailMissionAsync(int serverMissionId);

    /// <summary>Discards a free mission for the whole guild. A refusal is only logged.</summary>
    Task TrashMissionAsync(int serverMissionId);

    void SetCruiseShipMissions(IEnumerable<GuildCruiseShipMissionParam> missions);

    /// <summary>Also those that are cooling down.</summary>
    IEnumerable<GuildCruiseShipMissionParam> GetPickableMissions();

    /// <summary>Only the player's own stays listed after its deadline.</summary>
    IEnumerable<GuildCruiseShipMissionParam> GetOngoingMissions();

    bool TryGetMission(int serverMissionId, [NotNullWhen(true)] out GuildCruiseShipMissionParam? mission);

    /// <summary>Running, overdue, or waiting to be collected.</summary>
    bool HasActiveMission();

    bool HasMissionInProgress();

    bool HasCompletedMission();

    /// <summary>Its time is over, and that hasn't been reported yet.</summary>
    bool HasFailedMission();

    bool TryGetMissionProgress(out (long Current, long Target) progress);

    /// <summary>The player's missions of today: ended, allowed, and for sale beyond those.</summary>
    (int Completed, int Limit, int Extra) GetCompletedMissionAmountAndMissionLimit();

    bool WasMissionCompletedToday(GuildCruiseShipMissionParam mission);

    /// <summary>What its success earns for the guild. Nothing more if it has counted for an earlier cruise.</summary>
    int GetPoints(GuildCruiseShipMissionParam mission);

    bool TryGetMissionIcon(int missionBalancingId, [NotNullWhen(true)] out string? icon);

    bool TryGetMissionDescription(int missionBalancingId, out LocalizerParams description);

    bool TryGetCruiseShipMissionStateIcon(GuildMissionState state, [NotNullWhen(true)] out string? icon);
}
