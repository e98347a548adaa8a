using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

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

    public void SetCurrentLeague(LeagueParam league) { }

    public Task OpenCruiseShipMissionDialogAsync() => Task.CompletedTask;
}
