/*
 * Follows the player's progress while enabled, as text and as a filled share. A new level starts a
 * background run that reads the progress again at its end, as more may have been gained meanwhile.
 */
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Levels;

/// <summary>The way to the next level. At its end it runs full and empties before it begins anew.</summary>
sealed class ExperienceBar : ProgressBar
{
    readonly Localizer text = new();
    /// <summary>
    /// 0 until the first Show, which therefore sets the share without the run for a new level.
    /// </summary>
    int level;

    public ExperienceBar() => Children = [text];

    protected override void OnEnabled() => Watch(Get<IPlayerService>().Progress, progress => Show(progress));

    void Show(LevelProgress progress)
    {
        text.Shows = progress.Needed == 0
            ? LocalizerParams.CreateText("hud.maxLevel")
            : LocalizerParams.CreateText("hud.experience", progress.Gained, progress.Needed);
        var isNewLevel = level > 0 && progress.Level != level;
        level = progress.Level;
        if (isNewLevel) InBackground(BeginAnewAsync);
        else Share = progress.Share;
    }

    async Task BeginAnewAsync()
    {
        await RunToAsync(1);
        await RunToAsync(0);
        Share = Get<IPlayerService>().Progress.Current.Share;
    }

    /// <summary>
    /// The wait keeps the next share from replacing this one at once; without it the full bar
    /// wouldn't be seen.
    /// </summary>
    Task RunToAsync(float share)
    {
        Share = share;
        return Stage.Loop.Delay(Seconds, UntilDisabled);
    }
}
