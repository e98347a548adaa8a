using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

/// <summary>What the toast of a completed or failed mission shows.</summary>
public sealed record CruiseShipMissionInGameNotificationData(
    string IconRef, QuestParam QuestParam, long StartingValue, long EndValue, long MaxValue);

public interface ICruiseShipService
{
    int CruiseShipTournamentSubLeagueAmount { get; }

    bool IsCruiseShipEventActive { get; }

    Task OpenCruiseShipMissionDialogAsync();
}
