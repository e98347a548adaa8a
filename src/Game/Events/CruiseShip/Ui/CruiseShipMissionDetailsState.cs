using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.GuildMissionState;
using static Kestrel.Tidewood.Game.Events.CruiseShip.Ui.CruiseShipMissionDetailsState;

namespace Kestrel.Tidewood.Game.Events.CruiseShip.Ui;

/// <summary>What a mission means to the player.</summary>
enum CruiseShipMissionDetailsState
{
    None,
    ReadyToStart,
    ReadyToBuy,
    ReadyToStartUnavailable,
    RequirementsNotMet,
    InProgress,
    OtherPlayerInProgress,
    ReadyToCollect,
    Failed,
    OnCooldown,
}

/// <summary>All that decides the missions' states beside the missions themselves.</summary>
sealed record CruiseShipStanding(
    long PlayerId, int Now, int Completed, int Limit, int Extra, bool IsInProgress, bool IsQuestCompleted)
{
    /// <param name="unlockLevel">Below 1 if the player meets the mission's requirements.</param>
    public CruiseShipMissionDetailsState GetCruiseShipQuestDetailsState(
        GuildCruiseShipMissionParam mission, int unlockLevel) => mission.State switch
    {
        GuildMissionFree when Now < mission.StartTime => OnCooldown,
        GuildMissionFree when unlockLevel >= 1 => RequirementsNotMet,
        GuildMissionFree when IsInProgress || IsQuestCompleted || Completed >= Limit + Extra => ReadyToStartUnavailable,
        GuildMissionFree => Completed < Limit ? ReadyToStart : ReadyToBuy,
        GuildMissionPicked when mission.AssignedMemberId != PlayerId => OtherPlayerInProgress,
        GuildMissionPicked when IsQuestCompleted => ReadyToCollect,
        GuildMissionPicked => IsInProgress && Now <= mission.EndTime ? InProgress : Failed,
        GuildMissionSuccess or GuildMissionTrash or GuildMissionDiscarded => None,
        GuildMissionFail => Unexpected("Trying to get CruiseShipMissionDetailsState for failed mission. "
            + "Failed missions should no longer show up in the dialog."),
        _ => Unexpected($"No handling for GuildMissionState {mission.State}"),
    };

    static CruiseShipMissionDetailsState Unexpected(string error)
    {
        Log.Error<CruiseShipStanding>(error);
        return None;
    }
}

/// <summary>A mission as its cell and the details show it.</summary>
/// <param name="RequiredLevel">-1 if the player meets its requirements.</param>
sealed record CruiseShipMissionDetailsData(
    GuildCruiseShipMissionParam Mission, CruiseShipMissionType Type, string Icon, int RequiredLevel,
    CruiseShipMissionDetailsState State, int Points)
{
    /// <summary>Null for a mission that anybody could start.</summary>
    public Gradient? Colors => State switch
    {
        InProgress or OtherPlayerInProgress => Palette.Blue,
        ReadyToCollect => Palette.Green,
        Failed => Palette.Red,
        _ => (Gradient?)null,
    };
}
