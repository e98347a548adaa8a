namespace Kestrel.Tidewood.Game.Core;

/// <summary>What every feature stands on: the design data, this machine's store, and the way to end.</summary>
sealed class CoreFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var options = game.Options;
        game.Service(options.Settings);
        game.Service(new BalancingDataService(options.Content, options.Design));
        game.Service(new SafeQuitService());
        game.Service(new LoadingProgress(game.Stage.Events, game.Stage.Loop.Quitting));
    }
}
