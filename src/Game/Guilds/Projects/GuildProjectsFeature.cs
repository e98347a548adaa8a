/*
 * Wires guild projects into the game: it registers the two services, passes project lists from the
 * server to SetGuildProjects, and adds the HUD button, the content check and the gallery scenes.
 * The check reports design data that the project dialog has no room for.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Projects;

/// <summary>Goods that a whole guild collects together.</summary>
sealed class GuildProjectsFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var projects = game.Service(new GuildProjectManagement());
        game.Service(new GuildProjectDialogs());
        // The game state, the answers to founding and joining, and the push each bring a list that
        // replaces the known projects as a whole.
        game.GameState(GameStateStep.GuildProjects, state => projects.SetGuildProjects(state.GuildProject));
        game.Received<CreateGuildResponse>(answer => projects.SetGuildProjects(answer.GuildProject));
        game.Received<JoinGuildResponse>(answer => projects.SetGuildProjects(answer.GuildProject));
        // An empty list also cancels the finish timer, so no project of the lost guild is handed
        // over later.
        game.Listen<GuildLostEvent>(_ => projects.SetGuildProjects([]));
        game.Push<GuildProjectUpdateResponse>(push => projects.SetGuildProjects(push.GuildProject));
        // The button depends on both conditions: membership alone is not enough while the feature
        // is locked.
        game.Hud(HudPlace.LeftRail, 40, () => new GuildProjectsHudButton(), () => new ConditionList(
            TrueWhen.AllAreTrue, game.Get<GuildConditions>().PlayerInGuildCondition(),
            game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.GuildProjects)));
        game.ContentCheck(CheckProjects);
        new GuildProjectScenes(game).AddAll();
    }

    /// <summary>The dialog has a fixed number of stars, rows and rewards.</summary>
    static void CheckProjects(DesignData design, ContentReport report)
    {
        foreach (var project in design.GuildProjects)
        {
            var levels = project.DifficultyLevel.Select(difficulty => difficulty.Level);
            // Order matters as well as completeness: if there were three difficulties, 1, 2, 3
            // would pass, while 2, 1, 3 and 1, 2 would be reported.
            report.If(!levels.SequenceEqual(Enumerable.Range(1, GuildProjectType.Difficulties)), project,
                nameof(project.DifficultyLevel), $"the difficulties must be 1 to {GuildProjectType.Difficulties}");
            foreach (var level in project.DifficultyLevel)
            {
                var goods = level.RequiredResources.Select(wanted => wanted.Item).ToList();
                // Duplicates show as a smaller distinct count: wood, wood and stone are three
                // goods but two distinct ones.
                report.If(goods.Count is 0 or > GuildProjectType.MostTasks || goods.Distinct().Count() < goods.Count,
                    level, nameof(level.RequiredResources), $"1 to {GuildProjectType.MostTasks} different goods fit");
                // A level without rewards passes, as there is only an upper bound.
                report.If(level.GuildRewards.Count > GuildProjectType.MostRewards, level, nameof(level.GuildRewards),
                    $"at most {GuildProjectType.MostRewards} rewards fit");
            }
        }
    }
}
