/*
 * Wires the tournaments into the game: services first, then the saved cruise league, the rewards
 * after login, and the models, buildings and scenes. The three services are created once here and
 * captured by the callbacks that run later.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Events.Tournaments;

/// <summary>Players and guilds collect points against their rivals, and rise through the leagues.</summary>
sealed class TournamentFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var player = game.Service(new PlayerTournamentService());
        var guild = game.Service(new GuildTournamentService());
        var cruise = game.Service(new CruiseShipTournamentService());
        game.GameState(GameStateStep.CruiseLeague, state =>
        {
            // Without an entry for the cruise ship, the service isn't given a league here.
            if (state.League.FirstOrDefault(each => each.BalancingId == TournamentType.CruiseShip.Value) is { } league)
                cruise.SetCurrentLeague(league);
        });
        game.AfterLogin("TournamentRewards", () =>
        {
            // The login step completes at once and doesn't wait for the rewards to be shown.
            Guard.InBackground(() => ShowWaitingRewardsAsync(player, guild, cruise));
            return Task.CompletedTask;
        });
        Trophies.AddTo(game.Get<Portraits>());
        TournamentModels.AddTo(game);
        TournamentBuildings.AddTo(game);
        TournamentScenes.AddTo(game);
    }

    /// <summary>One showing after the other. One that fails doesn't stop the rest.</summary>
    static async Task ShowWaitingRewardsAsync(params ITournamentService[] all)
    {
        // The order is player thresholds, player ranking, then the same pair for guild and cruise.
        // The array holds delegates, so no showing starts before its turn.
        foreach (var showAsync in all.SelectMany(
            series => (Func<Task>[])[series.ShowThresholdRewardsAsync, series.ShowRankingRewardsAsync]))
            try
            {
                // A cancellation isn't caught below, so it ends the whole round.
                await showAsync();
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                Log.Exception(typeof(TournamentFeature), failure);
            }
    }
}
