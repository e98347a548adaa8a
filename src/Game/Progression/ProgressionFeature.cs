/*
 * Wires up buffs, the player's profile, account deletion, level-ups, feature unlocks and feature
 * flags. AddTo creates the services and ties their methods to server answers, to steps of the game
 * state or to events, so the services themselves needn't know where their data comes from. It ends
 * with the scenes for the level dialogs, which are given as factories.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression;

/// <summary>The player's profile, levels and unlocks.</summary>
sealed class ProgressionFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var buffs = game.Service(new BuffService());
        // Registered for the interface that Protobuf messages implement, not for one answer, so
        // Take has to cope with messages of many types.
        game.Received<IMessage>(buffs.Take);
        game.GameState(GameStateStep.Buffs, state => buffs.AddBuffs(state.BuffId, resetCurrent: true));

        var player = game.Service(new PlayerService());
        game.Received<PlayerLevelUpResponse>(answer => player.SetPlayerLevel(answer.PlayerLevel));
        game.Received<ChangePlayerNameResponse>(answer => player.SetPlayerName(answer.PlayerName));
        game.Received<ChangeIslandNameResponse>(answer => player.SetIslandName(answer.Island));
        game.Received<ChangeProfileVisualResponse>(answer =>
        {
            // An answer without a picture keeps the present one, whereas SetPlayerData puts an
            // empty one in its place.
            if (answer.Visual is { } visual) player.SetPlayerVisualParam(visual);
        });
        game.Received<StartGdprDeletionResponse>(answer => player.SetGdprDeletionTime(answer.GdprDeletionTime));
        // Back to 0, the value that the time has before the first game state.
        game.Received<StopGdprDeletionResponse>(_ => player.SetGdprDeletionTime(0));
        game.GameState(GameStateStep.Player, player.SetPlayerData);
        game.GameState(GameStateStep.IslandNames, state => player.SetIslandNames(state.Island));
        game.Service(new PlayerInfoLookupService());

        game.Service(new AccountDeletion());
        game.Service(new GlobalReplacementsService());
        game.Hud(HudPlace.TopLeft, 10, () => new PlayerLevelDisplay { ExplainsProgress = true, Width = 321 });

        var levels = game.Service(new LevelUpService());
        // Stopped at Begin and started at End, so that experience set by the steps between them
        // isn't heard as a change.
        game.GameState(GameStateStep.Begin, _ => levels.StopListeningForXpChanges());
        game.GameState(GameStateStep.End, _ => levels.StartListeningForXpChanges());

        var features = game.Service(new FeatureUnlockService());
        game.GameState(GameStateStep.Features, state => features.SetUnlockedFeatureIds(state.FeatureId));
        game.GameState(GameStateStep.End, _ => features.InitialFeatureCheck());
        game.Listen<PlayerLevelUpEvent>(_ => features.CheckFeatures());

        var flags = game.Service(new FeatureFlagService());
        game.GameState(GameStateStep.FeatureFlags, state => flags.SetFeatureFlags(state.FeatureFlag));

        game.Scene("level", () => new LevelDialog());
        var design = game.Options.Design;
        // Each pass has its own level for the lambda to capture, so "level-up/2" and "level-up/10"
        // open with different data.
        foreach (var level in (int[])[2, 3, 4, 6, 10])
            game.Scene($"level-up/{level}", () => new LevelUpDialog(level, design.GetLevelUpUnlockData(level)));
        // Take(1) gives at most one scene, and none instead of an exception if the design has no
        // island levels.
        foreach (var island in design.IslandLevels.Take(1).Select(levels => levels.BuildingGroundId))
            game.Scene("level-up/island", () => new LevelUpDialog(2, design.GetLevelUpUnlockData(island, 2))
            {
                IslandName = player.IslandName(island).Current,
            });
    }
}
