/*
 * Shows widgets that display something without asking for input, apart from a scrolling text. The
 * constructor builds the tree; OnCreated then fills in the countdown and the news count, which is
 * why those two are fields.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

/// <summary>What only shows something: badges, dots, a running time, and a text longer than its window.</summary>
sealed class DisplayScene : Column
{
    /// <summary>
    /// The indentation of the closing quotes is cut from each line, so no line of text may be
    /// indented less than they are.
    /// </summary>
    const string Tale = """
        Once there was a keeper who lit the lamp every evening, and every morning she put it out again.

        One day a gull sat down beside her and asked why she took the trouble. Ships had not come by for years.

        "You came," said the keeper.
        """;

    /// <summary>
    /// The style is copied by "with", so aligning this text to the left leaves the shared body
    /// style as it is.
    /// </summary>
    readonly ScrollArea tale = new()
    {
        Grow = 1, Content = new Label { Text = Tale, Style = TextStyles.Body with { Align = TextAlign.Left } },
    };
    readonly PageDisplayWidget dots = new();
    readonly CountBadge news = new();
    readonly Countdown countdown = new() { Style = TextStyles.Number };

    public DisplayScene()
    {
        Width = 780;
        Spacing = 36;
        dots.Setup(selectedPage: 2, totalPageCount: 5, new HashSet<int> { 4 });
        Children =
        [
            new Row
            {
                Spacing = 60, Gather = Align.Center,
                Children =
                [
                    new Button { Icon = "mail", Width = 120, Height = 120, Radius = 36, Children = [news] },
                    new CardStage(new IconView("sailboat", 120))
                    {
                        Width = 210, Height = 150, Children = [new Badge("2/4")],
                    },
                    new PhotoView("icons/sailboat.webp")
                    {
                        Width = 120, Height = 120, Radius = Plates.Round, AlignY = Align.Center,
                    },
                    countdown,
                ],
            },
            new Row { Height = 150, Spacing = 18, Children = [tale, new ScrollBar(tale)] },
            dots,
        ];
    }

    protected override void OnCreated()
    {
        // Needs the Stage, so it isn't done in the constructor. A clock that is already among the
        // tools is used; otherwise one that runs on the stage's loop is added, and later lookups
        // on this stage find it.
        var clock = Stage.Tools.Find<ITimeService>() ?? Stage.Tools.AddTool<ITimeService>(new LoopClock(Stage.Loop));
        // In seconds, 3725 is 1 hour, 2 minutes and 5 seconds. Counting from now keeps the sample
        // running whenever it is opened.
        countdown.EndTimestamp = clock.CurrentUtcTimestampInt + 3725;
        news.Count = 3;
    }
}
