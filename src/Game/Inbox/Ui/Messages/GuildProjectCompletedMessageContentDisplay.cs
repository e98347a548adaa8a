/*
 * Fills the reward layout with the outcome of a guild project. The constructor places the
 * difficulty and the participant list above the rewards, and Show fills them from the message
 * body. Icon and title come from the current balancing data, looked up by the body's balancing id.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Ui.Messages;

/// <summary>A finished project: how hard it was, how long it took, and who gave and got what.</summary>
sealed class GuildProjectCompletedMessageContentDisplay : ARewardMessageContentDisplay<GuildProjectCompletedMessage>
{
    readonly GuildProjectDifficultyDisplay difficulty = new(size: 42);
    readonly GuildProjectParticipationScrollerController members = new() { HasEdgeShadows = false };

    public GuildProjectCompletedMessageContentDisplay() : base(GuildProjectCompletedMessage.CreateReadMessage)
    {
        AddAboveRewards(new Row { Spacing = 12, Children = [new Localizer("letters.project.difficulty"), difficulty] });
        AddAboveRewards(members);
    }

    protected override void Show(GuildProjectCompletedMessage message)
    {
        var body = message.Body;
        var project = Get<IBalancingDataService>().Current.GuildProjects.Find(new(body.BalancingId));
        // A project that the balancing data lacks leaves Icon and Title untouched here. Date,
        // duration, difficulty and participants need only the body and are shown regardless.
        if (project is not null)
        {
            Icon.Icon = project.Icon;
            Title.Shows =
                LocalizerParams.CreateText("letters.project.title", LocalizerParams.CreateText(project.NameKey()));
        }
        Date.Shows = LocalizerParams.CreateDate(body.EndTime);
        Description.Shows =
            LocalizerParams.CreateText("letters.project.text", LocalizerParams.CreateDurationFixed(body.Duration));

        difficulty.SetSelectedDifficulty(body.DifficultyLevel);
        // Contributions and their rewards are passed along with the balancing id and difficulty of
        // the same project.
        members.ShowProjectParticipationEntries(
            body.Contribution, body.ContributionReward, body.BalancingId, body.DifficultyLevel);
    }
}
