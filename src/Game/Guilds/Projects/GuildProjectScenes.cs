/*
 * Registers named scenes that show the project windows and the HUD button. Those that need a guild
 * first let the one shared sample guild stop or run its projects, then create their node.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;

namespace Kestrel.Tidewood.Game.Guilds.Projects;

sealed class GuildProjectScenes(GameSetup game)
{
    readonly SampleGuild sample = new(game);

    /// <summary>
    /// The sample guild starts this same project at difficulty 1, which is what the participation
    /// scene asks for.
    /// </summary>
    GuildProjectType First => game.Options.Design.GuildProjects[0];

    public void AddAll()
    {
        game.Scene("projects/choose", async () =>
        {
            await sample.StopProjectsAsync();
            return new GuildProjectContentController();
        });
        WhileRunning("projects/running", () => new GuildProjectContentController());
        WhileRunning("projects/participation", () => new GuildProjectParticipationDialog(First.Id.Value, 1));
        WhileRunning("projects/hud", () => new GuildProjectsHudButton { Align = Align.Center });
        // Both confirmations take their project from the design and need no guild.
        game.Scene("projects/start", () => new GuildProjectConfirmationDialog(shouldStart: true, First, 3));
        game.Scene("projects/stop", () => new GuildProjectConfirmationDialog(shouldStart: false, First, 3));
    }

    void WhileRunning(string name, Func<UiNode> create) => game.Scene(name, async () =>
    {
        // Must finish before the node is created, so that the node finds a running project.
        await sample.RunProjectsAsync();
        return create();
    });
}
