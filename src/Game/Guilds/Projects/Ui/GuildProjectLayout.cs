/*
 * Builds the controls of a project's panel and offers them as properties, with no project logic of
 * its own. The picture, texts and difficulty choice stand at the top, requirements and rewards
 * below them, and the buttons in the last row. Buttons get no action here, and all controls start
 * active unless they say otherwise themselves. The user of the layout therefore has to fill them,
 * wire them and switch off the ones that don't fit the project's state.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>What the panel of a project is made of.</summary>
sealed class GuildProjectLayout : Column
{
    static readonly TextStyle Left = TextStyles.Heading with { Size = 42, Align = TextAlign.Left };

    public GuildProjectLayout()
    {
        Spacing = 15;
        // The property initializers have run before this body, so the controls used in the tree
        // already exist.
        var stage = new CardStage(Picture) { Width = 180, Height = 180, Children = [Difficulty] };
        // The empty growing node takes the spare width and so keeps the timers at the far end.
        // StaticTimer is created here because it contains Duration, and an initializer can't refer
        // to another instance member.
        var choice = new Row
        {
            Children =
            [
                DifficultyButtons,
                new UiNode { Grow = 1 },
                StaticTimer = new Row { Spacing = 9, Children = [new IconView("hourglass", 48), Duration] },
                Timer,
            ],
        };
        Children =
        [
            new Row
            {
                Spacing = 27,
                Children = [stage, new Column { Grow = 1, Spacing = 6, Children = [Title, Description, choice] }],
            },
            Section("projects.requirements", Requirements, height: 294),
            Section("projects.rewards", Rewards, height: 180),
            new Row
            {
                Height = 84, Spacing = 21, Gather = Align.End,
                Children = [LockedDifficulty, Cancel, Overview, RemoveFromQueue, AddToQueue, Start, StartDisabled],
            },
        ];
        // Added here and not in the initializer for the same reason: LockedDifficultyText is an
        // instance member.
        LockedDifficulty.Add(new IconView("lock", 51));
        LockedDifficulty.Add(LockedDifficultyText);
    }

    public IconView Picture { get; } = new(size: 120) { AlignY = Align.Start };

    public Localizer Title { get; } = new() { Style = Left, MaxLines = 1 };

    public Localizer Description { get; } =
        new() { Style = TextStyles.Soft with { Align = TextAlign.Left }, MaxLines = 1, Grow = 1 };

    /// <summary>
    /// Gets no click action here; the stars that answer to a click are those in DifficultyButtons.
    /// </summary>
    public GuildProjectDifficultyDisplay Difficulty { get; } = new(size: 30) { AlignY = Align.End };

    public GuildProjectDifficultyIncrementDecrementButtons DifficultyButtons { get; } = new();

    /// <summary>
    /// Shows a fixed duration beside an hourglass, whereas Timer is set to an end time; both share
    /// one place in the row.
    /// </summary>
    public Row StaticTimer { get; }

    public Localizer Duration { get; } = new() { Style = TextStyles.Number };

    public TimerDisplayHolder Timer { get; } = new() { AlignY = Align.Center };

    public GuildProjectRequirementsView Requirements { get; } = new();

    public GuildProjectRewardsView Rewards { get; } = new();

    /// <summary>
    /// Grows to fill the row's free width, leaving the buttons at its end.
    /// </summary>
    public Row LockedDifficulty { get; } = new() { Grow = 1, Spacing = 12 };

    public Localizer LockedDifficultyText { get; } =
        new() { Style = TextStyles.Body with { Align = TextAlign.Left }, Grow = 1, MaxLines = 2 };

    public Button Start { get; } = Create("projects.start", Palette.Green);

    /// <summary>
    /// Built exactly like Start but a separate button, so that each can have its own action and
    /// look.
    /// </summary>
    public Button StartDisabled { get; } = Create("projects.start", Palette.Green);

    public Button AddToQueue { get; } = Create("projects.queue", Palette.Orange);

    public Button RemoveFromQueue { get; } = Create("projects.unqueue", Palette.Red);

    public Button Overview { get; } = Create("projects.overview", Palette.Blue);

    public Button Cancel { get; } = Create("projects.stop", Palette.Red);

    /// <summary>
    /// The width is a minimum, so a longer translated label can widen the button.
    /// </summary>
    static Button Create(string text, Gradient colors) =>
        new() { Label = new Localizer(text), Colors = colors, MinWidth = 300, AlignY = Align.Center };

    static Panel Section(string title, UiNode body, float height)
    {
        // Changes the node passed in, so that it fills what the title leaves. The height is that
        // of the whole panel, so the body gets less than the 294 or 180 given.
        body.Grow = 1;
        return new()
        {
            Style = Plates.Tray, Height = height, Padding = new(21, 12),
            Children = [new Column { Spacing = 3, Children = [new Localizer(title) { MaxLines = 1 }, body] }],
        };
    }
}
