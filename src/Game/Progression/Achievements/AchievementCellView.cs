/*
 * Shows one achievement as a cell of a recycled list. The constructor builds the layout once, and
 * Fill writes the data of the current item into it. An achievement in progress shows bar, rewards
 * and levels; a claimable one has the claim button in place of the levels; a completed one has the
 * "collected" caption in place of bar and rewards. Claiming itself is left to the function that
 * the owner of the list passes in.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Progression.Achievements;

sealed class AchievementCellView : ListCell<AchievementCellViewData>
{
    readonly Panel plate = new() { Padding = new(21, 12) };
    readonly AchievementMedal medal = new(123);
    readonly Localizer title = new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer description = new() { Style = TextStyles.Soft with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer progress = new();
    readonly ProgressBar progressBar;
    readonly Caption collected = new()
    {
        Icon = "yes", IconSize = 36, Label = new Localizer("achievement.collected"), Gather = Align.Start,
    };
    readonly RewardDisplay rewards = new(places: 3, size: 90) { AlignY = Align.Center };
    readonly AchievementLevelDisplay levels = new();
    readonly Button claim;

    public AchievementCellView(Func<Id<AchievementType>, Task> claimAsync)
    {
        Height = 159;
        // Built here because a field initializer can't refer to another instance field, in this
        // case the progress text inside the bar.
        progressBar = new() { Children = [progress] };
        // The action reads Item when pressed, not when built, so a cell that has been filled again
        // claims the achievement it shows now.
        claim = new()
        {
            Colors = Palette.Green, Label = new Localizer("achievement.claim"), AlignY = Align.Center,
            Padding = new(12, 6, 12, 12), ActionAsync = () => claimAsync(Item.Achievement.Id),
        };
        plate.Add(new Row
        {
            Spacing = 24,
            Children =
            [
                medal,
                new Column
                {
                    Grow = 1, Spacing = 3, Gather = Align.Center,
                    Children = [title, description, progressBar, collected],
                },
                new ShrinkToFit { Width = 198, Children = [rewards] },
                new UiNode { Width = 222, Children = [levels, claim] },
            ],
        });
        Children = [plate];
    }

    /// <summary>
    /// A refresh creates new data records with new progress, but the achievement type stays the
    /// same and so tells which cell belongs to which entry.
    /// </summary>
    protected override object IdentityOf(AchievementCellViewData data) => data.Achievement;

    /// <summary>
    /// The cell may have shown another achievement before, so everything that depends on the data
    /// is set in both directions, on and off. Anything set in just one case would linger in the
    /// next item.
    /// </summary>
    protected override void Fill(AchievementCellViewData data)
    {
        plate.Style = data.CanBeClaimed ? Plates.ChosenCard : Plates.Card;
        medal.Show(data.Achievement.Icon, data.BackgroundReference);
        title.Shows = data.TitleLocalizerParams;
        description.Shows = data.DescriptionLocalizerParams;
        // An animation would run from the value of the previous item, and look like progress that
        // never happened.
        progressBar.SetValueWithoutAnimation(data.ProgressPercent);
        progress.Shows = data.ProgressLocalizerParams;
        progressBar.Active = rewards.Active = !data.IsCompleted;
        collected.Active = data.IsCompleted;
        rewards.ShowRewards(data.Rewards);
        levels.SetLevel(data.AchievementLevel, data.Achievement.GetAchievementMaxLevel());
        // Levels and claim button share one place of fixed width, so one must be hidden whenever
        // the other shows.
        levels.Active = !data.CanBeClaimed;
        claim.Active = data.CanBeClaimed;
    }
}
