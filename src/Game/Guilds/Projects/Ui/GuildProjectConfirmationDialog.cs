/*
 * Builds one window for two questions, with texts, colours and sound chosen by whether a project
 * is to be started or stopped. The button runs ExecuteAsync, which asks the guild service to act
 * and completes the view with its answer. That result then decides in HideAsync how the window
 * leaves.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>Asks before a project is started or stopped, and does it.</summary>
sealed class GuildProjectConfirmationDialog(bool shouldStart, GuildProjectType project, int difficultyLevel)
    : View<bool>
{
    protected override void OnCreated()
    {
        var texts = shouldStart ? "projects.confirmStart" : "projects.confirmStop";
        // Stays inactive when stopping, where the difficulty plays no part in the request.
        var difficulty = new GuildProjectDifficultyDisplay { Active = shouldStart };
        difficulty.SetSelectedDifficulty(difficultyLevel);
        Add(new DialogFrame
        {
            Width = 810, Title = new Localizer($"{texts}.title"),
            Children =
            [
                new Localizer($"{texts}.text") { Style = TextStyles.Heading },
                new CardStage(new IconView(project.Icon, 165)) { Width = 300, AlignX = Align.Center },
                shouldStart
                    ? new Localizer(project.NameKey()) { Style = TextStyles.Heading with { Size = 38 } }
                    : new Localizer("projects.confirmStop.rewards"),
                difficulty,
                new Button
                {
                    Label = new Localizer(shouldStart ? "projects.start" : "projects.stop"),
                    Colors = shouldStart ? Palette.Green : Palette.Red, MinWidth = 300, AlignX = Align.Center,
                    ActionAsync = ExecuteAsync,
                },
            ],
        });
    }

    /// <summary>A started project swells away, a stopped one shrinks to nothing.</summary>
    protected override Task HideAsync()
    {
        // The state is checked first, so reading the result can neither block nor throw. A window
        // closed without success leaves in the ordinary way.
        if (!Result.IsCompletedSuccessfully || !Result.GetAwaiter().GetResult()) return base.HideAsync();

        // Both tweens last .22 seconds and run together, so waiting for the fade covers the
        // scaling, which ends at 1.2 times or half the size.
        Tween.Scale(this, shouldStart ? 1.2f : .5f, .22f, Ease.InQuad);
        return Tween.Fade(this, 0, .22f, Ease.InQuad).Ended;
    }

    async Task ExecuteAsync()
    {
        // Both services are fetched before the wait, so nothing is looked up through the view
        // afterwards.
        var guilds = Get<IGuildService>();
        var audio = Get<IAudioService>();
        var isDone = await (shouldStart
            ? guilds.StartGuildProject(project.Id.Value, difficultyLevel)
            : guilds.CancelGuildProject(project.Id.Value));
        if (isDone) audio.Play(shouldStart ? "success" : "undo");
        // A refused request closes the window as well, with false and without a sound.
        Complete(isDone);
    }
}
