using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Tournaments;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

sealed class CruiseShipFeature : IFeature
{
    public void AddTo(GameSetup game) => game.Service(new NoCruiseShip());
}

/// <summary>No cruise ship is in the harbour.</summary>
sealed class NoCruiseShip : GameService, ICruiseShipService
{
    public int CruiseShipTournamentSubLeagueAmount => Get<ICruiseShipTournamentService>().CruiseShipSubLeagueAmount;

    public bool IsCruiseShipEventActive => false;

    public Task OpenCruiseShipMissionDialogAsync() => Task.CompletedTask;
}
