/*
 * Builds sample trees that show behaviour components at work on plain widgets. The public methods
 * return the root of a new tree and leave it to the caller to put it on screen; the class holds no
 * state. What a button changes is kept alive by the locals that its action captures, so a widget
 * or component that two parts need is created first and handed to both. Line puts most of the
 * samples side by side, and DayCell serves the list in RewardArrows.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scenes;

static class BehaviourScenes
{
    public static UiNode Effects()
    {
        // The trigger sits on a node around the button, not on the button itself, and is created
        // first because the button's action is bound to its method.
        var trigger = new FlashTrigger();
        var flash = new Button { Label = "Flash", Icon = "coin", Action = trigger.StartFlashAnimation };
        return Line(
            new UiNode { Components = [trigger], Children = [flash] },
            new Button { Label = "Highlight", Icon = "coin", Components = [new Highlight()] },
            new Button { Label = "Saturate", Icon = "coin", Components = [new Saturate()] });
    }

    public static UiNode Reveals()
    {
        var switched = new IconView("sun", 96);
        var held = new IconView("moon", 96);
        return Line(
            new EnableDisableObjectOnClick(switched) { Label = "Switch", AlignY = Align.Center },
            Slot(switched),
            new Button
            {
                Label = "Hold", AlignY = Align.Center, Components = [new EnableSceneObjectWhileHolding(held)],
            },
            Slot(held));

        // The tray has a fixed size of its own, so its place in the row doesn't depend on whether
        // the icon is shown.
        static Panel Slot(UiNode icon) => new() { Style = Plates.Tray, Width = 132, Height = 132, Children = [icon] };
    }

    public static UiNode Timelines()
    {
        var looping = new IconView("sun", 96);
        // The inner Add runs first: it puts the player on the icon and returns it, so that the
        // component which drives it can be given the same instance.
        looping.Add(new PlaySkeletonAnimationOnEnable(looping.Add(new TimelinePlayer()), Swell(looping)));
        var held = new IconView("moon", 96);
        held.Add(new PointerDownTimelineHandler(held.Add(new TimelinePlayer()), Swell(held)));
        return Line(new EnableDisableObjectOnClick(looping) { Label = "Switch", AlignY = Align.Center }, looping, held);

        // Scales the icon from 1 at the start to 1.3 on all three axes at .6 seconds. The last key
        // lies at the timeline's end, so change both numbers together. No key leads back to 1.
        static Timeline Swell(UiNode icon) => new(.6f)
        {
            Tracks = [Track.Keys(icon, ObjectProperties.Scale, new(0, Vector3.One), new(.6f, new(1.3f)))],
        };
    }

    public static UiNode Mimics()
    {
        var model = new Button { Label = "Turn and grow", Width = 300, AlignY = Align.Center };
        // Set after the button is created, since the lambda uses the variable that holds it.
        model.Action = () =>
        {
            // Flips between 300 and 390. The test is for exactly 300, so the starting width above
            // has to stay the same number.
            model.Width = model.Width == 300 ? 390 : 300;
            // Adds .15 radians, about 8.6 degrees, with each press and never takes them back: some
            // 42 presses make a full turn.
            model.Rotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, .15f);
        };
        var follower = new Panel
        {
            Style = Plates.Tray, Height = 150,
            Components =
            [
                new MimicSizeComponent(model) { MimicWidth = true },
                new MimicRotationComponent(model, RotationFollowType.FollowZ | RotationFollowType.Continuous),
            ],
        };
        return Line(model, follower);
    }

    public static UiNode Levels()
    {
        var queue = new AnimatedLevelProgressBarHandler();
        var text = new Label { Text = "Level 3" };
        var bar = new AnimatedLevelProgressBar
        {
            Width = 540, Share = .4f, FlashOnLevelChange = true, Components = [queue], Children = [text],
        };
        // The label follows the event alone. Its first text has to match the level at which Up
        // begins, as the bar's share of .4 does.
        queue.ProgressLevelChangedEvent += level => text.Text = $"Level {level}";
        // Both runs have fixed ends: Up goes from level 3 at .4 to level 5 at .2, and Down goes
        // back. They don't read the bar, so pressing Up twice appends the same run twice.
        return Line(
            new Button { Label = "Down", Action = () => queue.AppendAnimation(new(5, 3, .2, .4)) },
            bar,
            new Button { Label = "Up", Action = () => queue.AppendAnimation(new(3, 5, .4, .2)) });
    }

    public static UiNode Grid()
    {
        string[] icons = ["pig", "gift", "trophy"];
        // The list is needed: the grid and the buttons must share these elements. A lazy query
        // would create new ones when read again, and the buttons would switch elements that aren't
        // in the grid.
        var elements = icons.Select(icon => new AnimatedGridElement { Children = [new IconView(icon, 96)] }).ToList();
        var grid = new AnimatedGrid
        {
            FromRight = true, Spacing = new(12, 0), Padding = 12, Seconds = .35f, Ease = Ease.OutCubic,
            Children = elements,
        };
        var switches = icons.Zip(elements, (icon, element) =>
            new Button { Icon = icon, Action = () => element.InsideGrid = !element.InsideGrid });
        return new Column
        {
            Width = 720, Spacing = 30,
            Children = [new Panel { Style = Plates.Tray, Clips = true, Children = [grid] }, Line([.. switches])],
        };
    }

    public static UiNode Groups() => Line(
        new UIGroup(UIGroupMode.Horizontal, spacing: 12, minSize: 300, padding: 24)
        {
            Background = Plates.Pill, Height = 72,
            Children = [new IconView("coin"), new Label(), new Label { Text = "1,250" }],
        },
        new UIGroup(UIGroupMode.Vertical, spacing: 12, padding: 12)
        {
            Background = Plates.Card, Width = 180,
            Children = [new IconView("bread", 96), new Label { Text = "Bread" }],
        });

    public static UiNode RewardArrows()
    {
        var list = new RecyclingList<int, DayCell> { Items = [.. Enumerable.Range(0, 30)], Spacing = 12, Padding = 18 };
        var arrows = new ListRewardIndicatorHandler<int>(list);
        // Fills the list it is handed with the days 3, 15 and 27. It reads the items from the
        // list, so those are set before.
        arrows.Setup(rewards => rewards.AddRange(list.Items.Where(DayCell.HasReward)));
        // Not awaited, as the scene is returned at once. Item 8 lies between the rewards at 3 and
        // 15, so there is one to point at in both directions.
        _ = list.JumpToAsync(8);
        return new Panel { Style = Plates.Tray, Width = 660, Height = 510, Children = [arrows] };
    }

    static Row Line(params UiNode[] children) => new() { Spacing = 30, Gather = Align.Center, Children = children };

    sealed class DayCell : ListCell<int>
    {
        readonly Caption caption = new();

        public DayCell()
        {
            Height = 84;
            Children = [new Panel { Style = Plates.Tab, Children = [caption] }];
        }

        /// <summary>
        /// Counts from zero, while the caption counts from one: day 3 has a gift and reads "Day 4".
        /// </summary>
        public static bool HasReward(int day) => day % 12 == 3;

        protected override void Fill(int day)
        {
            // The empty icon must be set too, or a cell filled again for another day would keep
            // its gift.
            caption.Icon = HasReward(day) ? "gift" : "";
            caption.Label.Text = $"Day {day + 1}";
        }
    }
}
