using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

/// <summary>What the toast of a completed or failed mission shows.</summary>
public sealed record CruiseShipMissionInGameNotificationData(
    string IconRef, QuestParam QuestParam, long StartingValue, long EndValue, long MaxValue);

public interface ICruiseShipService
{
    int CruiseShipTournamentSubLeagueAmount { get; }

    bool IsCruiseShipEventActive { get; }

    /// <summary>That of the guild which the player has just founded or joined.</summary>
    void SetCurrentLeague(LeagueParam league);

    Task OpenCruiseShipMissionDialogAsync();
}
