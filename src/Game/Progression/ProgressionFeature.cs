using Google.Protobuf;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression;

/// <summary>Who the player is, and how the game grows with them.</summary>
sealed class ProgressionFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var buffs = game.Service(new BuffService());
        game.Received<IMessage>(buffs.Take);
        game.GameState(GameStateStep.Buffs, state => buffs.Replace(state.BuffId));

        var player = game.Service(new PlayerService());
        game.Received<PlayerLevelUpResponse>(player.TakeOver);
        game.Received<StartGdprDeletionResponse>(answer => player.SetDeletionTime(answer.GdprDeletionTime));
        game.Received<StopGdprDeletionResponse>(_ => player.SetDeletionTime(0));
        game.GameState(GameStateStep.Player, player.TakeOver);
        game.GameState(GameStateStep.IslandNames, state => player.TakeOver(state.Island));

        game.Service(new AccountDeletion());
        game.Service(new GlobalReplacementsService());
        game.Hud(HudPlace.TopLeft, 10, () => new PlayerLevelDisplay());

        var levels = game.Service(new LevelUpService());
        game.GameState(GameStateStep.Begin, _ => levels.Pause());
        game.GameState(GameStateStep.End, _ => levels.Resume());

        var features = game.Service(new FeatureUnlockService());
        game.GameState(GameStateStep.Features, state => features.SetUnlockedFeatureIds(state.FeatureId));
        game.GameState(GameStateStep.End, _ => features.CheckFeatures());
        game.Listen<PlayerLevelUpEvent>(_ => features.CheckFeatures());

        var flags = game.Service(new FeatureFlagService());
        game.GameState(GameStateStep.FeatureFlags, state => flags.TakeOver(state.FeatureFlag));

        game.Scene("level", () => new LevelDialog());
        foreach (var level in game.Options.Design.PlayerLevels.Where(level => level.Level > 1))
            game.Scene($"level-up/{level.Level}", () => new LevelUpDialog(level.Level, level.Rewards));
    }
}
