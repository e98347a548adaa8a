using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>The server's clock, and timers that go by it.</summary>
sealed class TimeFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var time = game.Service(new TimeService(game.Options.Clock));
        game.Service(new TimerService(time, game.Get<IUpdateService>(), game.Get<ICollectionPoolingService>()));
    }
}
