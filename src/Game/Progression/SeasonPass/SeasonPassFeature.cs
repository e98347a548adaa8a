using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.SeasonPass.Ui;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass;

/// <summary>Four weeks of tasks along a track of rewards, with a second track for the pass and a vault.</summary>
sealed class SeasonPassFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var tasks = game.Service(new SeasonTasks());
        var rewards = game.Service(new SeasonRewards());
        var seasonPass = game.Service(new SeasonPassQuestsImpl(tasks, rewards));
        var conditions = game.Service(new SeasonFestivalConditions());
        var vault = game.Service(new SeasonPassVaultRewardsHandler());
        game.AfterLogin("SeasonFestivalInfo", () =>
        {
            tasks.ArmTimers(); // The quests came before the calendar.
            return rewards.RequestInfoAtLoginAsync();
        });
        game.AfterLogin("SeasonPassVaultRewards", () =>
        {
            vault.ShowInBackground();
            return Task.CompletedTask;
        });
        game.Hud(HudPlace.RightRail, 10, () => new SeasonPassHudButton(), conditions.IsSeasonOpenToPlayer);
        SeasonPassScenes.AddTo(game);
    }
}
