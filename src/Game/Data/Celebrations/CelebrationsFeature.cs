using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Data.Celebrations;

sealed class CelebrationsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service<IRewardCelebrationService>(new RewardCelebrationService());
        game.Scene("celebrations/rewards", () => new RewardCelebration(
            [Some(25, "gems"), new(Some(7, "cake"), IsDoubled: true), Some(1_200, "coins"), Some(3, "bouquet")]));

        ItemAmount Some(long amount, string resource) => new(game.Options.Design.Resources[resource].Item, amount);
    }
}
