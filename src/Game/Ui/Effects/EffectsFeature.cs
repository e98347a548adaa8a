using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Ui.Effects;

sealed class EffectsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service<IFloatingTextService>(new FloatingTextService());
        game.Service<IRewardPelletService>(new RewardPelletService());
        var scenes = new EffectScenes(game);
        game.Scene("effects/floating texts", scenes.FloatingTexts);
        game.Scene("effects/pellets", scenes.Pellets);
    }
}
