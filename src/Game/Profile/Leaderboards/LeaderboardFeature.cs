/*
 * Hooks the leaderboards into the game: a HUD button opens the dialog, and its condition comes
 * from the unlock of the leaderboards feature. Two named scenes build the same dialog directly,
 * the second one with its guild board chosen.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Profile.Leaderboards;

/// <summary>Who has come furthest, in the whole world or in a region of it.</summary>
sealed class LeaderboardFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // Services are asked for inside the lambdas, so not before the game calls them.
        game.Hud(
            HudPlace.BottomLeft, 40,
            () => new HudButton("trophy", "leaderboard.button")
            {
                ActionAsync = () =>
                    game.Get<IUiStackingService>().AskAsync(new LeaderboardDialog { EntryPoint = "Hud" }),
                Components = [new UiElementRegisterer(UiElementType.LeaderboardHudButton)],
            },
            () => game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.Leaderboards));
        game.Scene("leaderboard/players", () => new LeaderboardDialog());
        game.Scene("leaderboard/guilds", () => new LeaderboardDialog(LeaderboardDialogTabType.GuildLeaderboard));
    }
}
