/*
 * Registers the energy service, hands it the pools from the game state in the Energy step, and
 * offers a scene that displays the first designed energy.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Energy;

/// <summary>Pools that refill with time.</summary>
sealed class EnergyFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var energy = game.Service(new EnergyService());
        game.GameState(GameStateStep.Energy, state => energy.SetEnergyParams(state.Energy));
        game.Scene("displays/energy", () =>
            new EnergyDisplay(game.Options.Design.Energies[0]) { Align = Align.Center });
    }
}
