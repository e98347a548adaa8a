/*
 * Asks for a project's contributions and shows them as a ranking. OnCreated puts up the dialog
 * with an empty list and starts the request in the background, so the frame is there before the
 * answer. An answer fills the list, or brings up a note if it has no entries; no answer at all
 * closes the dialog.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>Who has given how much to the running project, and what each place will earn.</summary>
sealed class GuildProjectParticipationDialog(int projectBalancingId, int difficultyLevel) : View<bool>
{
    readonly GuildProjectParticipationScrollerController scroller = new() { Padding = 15 };

    /// <summary>
    /// Starts inactive, so that it doesn't claim an empty ranking while the request is still under
    /// way.
    /// </summary>
    readonly Localizer noParticipants = new("projects.noParticipants")
    {
        Style = TextStyles.Soft, Margin = new(90, 0), Active = false,
    };

    protected override void OnCreated()
    {
        Add(new DialogFrame
        {
            Width = 1080, Icon = "medal", Title = new Localizer("projects.participation"),
            Children =
            [
                new Localizer("projects.participation.text"),
                new Panel { Style = Plates.Tray, Height = 600, Children = [scroller, noParticipants] },
            ],
        });
        InBackground(ShowParticipationOverviewAsync);
    }

    async Task ShowParticipationOverviewAsync()
    {
        var request = new GuildProjectContributionInfoRequest { BalancingId = projectBalancingId };
        var answer = await Get<IPlayerRequests>().AskAsync(request);
        // The player may have closed the dialog during the wait; after that its nodes must not be
        // filled, nor the view completed again.
        if (IsDestroyed) return;

        if (answer is null)
        {
            CompleteWithDefault();
            return;
        }
        // Nothing has been granted at this point, hence the null: the rows show what each rank
        // earns at this difficulty.
        scroller.ShowProjectParticipationEntries(
            answer.GuildProjectContribution, null, projectBalancingId, difficultyLevel);
        noParticipants.Active = answer.GuildProjectContribution.Count == 0;
    }
}
