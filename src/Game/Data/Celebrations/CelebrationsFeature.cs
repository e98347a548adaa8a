/*
 * Registers the service that shows reward celebrations, and two scenes that open its dialogs with
 * sample rewards instead of a player's.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Celebrations;

sealed class CelebrationsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service<IRewardCelebrationService>(new RewardCelebrationService());
        game.Scene("celebrations/rewards", () =>
        {
            var dialog = new RewardCelebrationStepDialog
            {
                SourceName = LocalizerParams.CreateText("resources.seaChest", 1),
            };
            dialog.StartRewardCelebration(Rewards());
            return dialog;
        });
        game.Scene("celebrations/summary", () => new RewardCelebrationSummaryDialog(Rewards()));

        // Four rewards give several steps, and one of them is doubled: the 7 cakes start from 3,
        // half of 7 in whole numbers, and count up to 7.
        RewardCelebrationData[] Rewards() =>
            [Some(25, "gems"), new(Some(7, "cake"), IsDoubledReward: true), Some(1_200, "coins"), Some(3, "milk")];

        ItemTransaction Some(long amount, string resource) => new(game.Options.Design.Resources[resource].Item, amount);
    }
}
