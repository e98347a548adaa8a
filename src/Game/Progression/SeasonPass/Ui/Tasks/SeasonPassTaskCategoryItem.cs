/*
 * A tab of the task list that also sums up its own quests. Its owner passes the whole list of
 * quests to Show, which filters it by QuestTypes and sets the timer, the amounts and the badges
 * from what is left. The look depends only on IsOn, through ShowState and Look.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Tasks;

/// <summary>A kind of tasks: how many of them are done, and how long the present ones last.</summary>
sealed class SeasonPassTaskCategoryItem : Toggle
{
    static readonly PlateStyle Chosen = Plates.Button(Palette.Orange, 33);

    readonly Localizer title, finishedTaskAmount = new() { MaxLines = 1 };
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Start, WarnsFrom = 0 };
    readonly CountBadge completed = new();
    readonly AlertBadge news = new(42) { Margin = new(0, -21, -33, 0) };

    /// <param name="questTypes">The first is the main one; its quests have the time that is shown.</param>
    public SeasonPassTaskCategoryItem(string icon, string name, params QuestType[] questTypes)
    {
        QuestTypes = questTypes;
        (Grow, Sound, Padding) = (1, "tab", new(18, 6, 18, 12));
        title = new(name) { MaxLines = 1, AlignX = Align.Start };
        Children =
        [
            new Row
            {
                Spacing = 15,
                Children =
                [
                    new Column { Gather = Align.Center, Children = [new IconView(icon, 87), finishedTaskAmount] },
                    new Column { Grow = 1, Spacing = 9, Gather = Align.Center, Children = [title, timer] },
                ],
            },
            completed,
            news,
        ];
        // Gives the text its style for the first time, before the toggle has ever changed.
        ShowState();
    }

    /// <summary>
    /// The order matters: the first type supplies the timer, and the list of tasks treats it apart
    /// from the rest.
    /// </summary>
    public IReadOnlyList<QuestType> QuestTypes { get; }

    /// <summary>
    /// Removed quests count neither as done nor in the total. With one quest Completed, two
    /// Finished, two in progress and one Removed, the amount reads 3 of 5 and the badge shows 1.
    /// </summary>
    public void Show(IEnumerable<QuestParam> all)
    {
        var own = all.Where(quest => QuestTypes.Contains(quest.Type) && quest.State != QuestStateType.Removed).ToList();
        // The first quest found of the main type gives the end for the whole category. Without one
        // the timer gets 0.
        timer.UpdateTimerDisplay(own.Find(quest => quest.Type == QuestTypes[0])?.EndTime ?? 0);
        finishedTaskAmount.Shows = LocalizerParams.CreateText("displays.pair",
            own.Count(quest => quest.State is QuestStateType.Completed or QuestStateType.Finished), own.Count);
        completed.Count = own.Count(quest => quest.State == QuestStateType.Completed);
        // Points that wait to be taken go before news, so the two badges are not shown together.
        news.Active = completed.Count == 0 && own.Exists(quest => quest.State == QuestStateType.InProgressNew);
    }

    protected override void ShowState() =>
        TextStyle = IsOn ? TextStyles.On(Palette.Orange, 34) : TextStyles.Soft with { Size = 34 };

    protected override Picture Look(int width, int height) => new Plate(width, height, IsOn ? Chosen : Plates.Tab);
}
