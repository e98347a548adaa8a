/*
 * Checks interface behaviours over game time: animations that queue, stack or turn back, layout
 * groups, reward arrows, and effects that share a node. Most tests build a widget, show it with
 * Open, change something and let the player run for a given time before reading the node. Times
 * are chosen just before or after a change is due, so altering an animation's duration means
 * altering them too. Checks without a run in between expect the effect at once.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scenes;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class BehaviourTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_level_bar_reports_every_level_of_queued_changes_in_order()
    {
        var queue = new AnimatedLevelProgressBarHandler();
        var levels = new List<int>();
        var bar = Open(new AnimatedLevelProgressBar { Components = [queue] });
        queue.ProgressLevelChangedEvent += levels.Add;
        game.Player.RunFor(.1);
        // The change goes from level 3 to 5 and from a share of .4 to .2; the next one starts
        // where it ends. Levels are reported as they are entered, so the starting 3 is not among
        // them.
        queue.AppendAnimation(new(3, 5, .4, .2));
        queue.AppendAnimation(new(5, 4, .2, .8));
        game.Player.RunFor(1.3);
        Assert.Equal([4, 5], levels);
        game.Player.RunFor(2);
        Assert.Equal([4, 5, 4], levels);
        // The bar rests at the end share of the last change queued.
        Assert.Equal(.8f, bar.ShownShare);
    }

    /// <summary>
    /// One flash lasts .3 seconds. Six would last 1.8 but are held to 1, and the checks look .1
    /// before and .1 after that end.
    /// </summary>
    [Theory]
    [InlineData(1, .3)]
    [InlineData(6, 1)]
    public void Flashes_add_up_to_a_second_at_most(int triggers, double seconds)
    {
        var trigger = new FlashTrigger();
        var node = Open(new UiNode { Components = [trigger] });
        for (var i = 0; i < triggers; i++) trigger.StartFlashAnimation();
        game.Player.RunFor(seconds - .1);
        Assert.True(node.FlashAmount > 0);
        game.Player.RunFor(.2);
        Assert.Equal((0, Vector3.One), (node.FlashAmount, node.Scale));
    }

    [Fact]
    public void A_grid_closes_the_gap_and_an_element_can_turn_back_on_its_way()
    {
        AnimatedGridElement[] cells = [new(), new(), new()];
        Open(new AnimatedGrid { FromRight = true, CellSize = new(100), Children = cells });
        cells[1].InsideGrid = false;
        game.Player.RunFor(1.1);
        // From the right, the slots lie at 0, -100 and -200. The third cell has moved up into the
        // second slot, while the one that left has faded out at 200.
        Assert.Equal([(0, 1), (200, 0), (-100, 1)], Places());
        cells[0].InsideGrid = false;
        game.Player.RunFor(.3);
        // The first cell is still on its way out after .3 seconds and the second is already gone;
        // both must find their old slots again.
        cells[0].InsideGrid = cells[1].InsideGrid = true;
        game.Player.RunFor(1.1);
        Assert.Equal([(0, 1), (-100, 1), (-200, 1)], Places());

        (float, float)[] Places() => [.. cells.Select(cell => (cell.Position.X, cell.Opacity))];
    }

    [Fact]
    public void A_group_centres_what_has_a_size_and_fits_around_it()
    {
        // The label has no text and so no size. It must take neither room nor spacing.
        UiNode[] parts = [new() { Width = 100 }, new Label(), new() { Width = 50 }, new() { Width = 100 }];
        var group =
            Open(new UIGroup(UIGroupMode.Horizontal, spacing: 10, minSize: 300, padding: 20) { Children = parts });
        // The parts need 100 + 50 + 100 and two gaps of 10, which is 270. The minimum raises that
        // to 300, and the padding of 20 comes on top.
        Assert.Equal(320, group.Size.X);
        // Measured from the middle of the group at 160, the content begins at -135, which puts the
        // centres at -85, 0 and 85.
        Assert.Equal([-85, 0, 85], parts.Where(part => part is not Label).Select(part => part.Bounds.Center.X - 160));
    }

    [Fact]
    public void An_arrow_leads_to_the_nearest_reward_that_is_out_of_sight()
    {
        var list = new RecyclingList<int, Cell> { Items = [.. Enumerable.Range(0, 60)], Lanes = 2 };
        var arrows = Open(new ListRewardIndicatorHandler<int>(list) { Width = 400, Height = 300 });
        // The rewards are given out of order, so the first click must choose 21 because it is
        // nearer and not because it comes first. Item 2 is in view at the start, hence no arrow
        // above.
        arrows.Setup(rewards => rewards.AddRange([2, 31, 21]));
        Assert.Equal((false, true), (arrows.Above.IsShown, arrows.Below.IsShown));
        game.Player.RunFor(.1);
        // With two lanes, 21 lies in the row that begins with 20, and 31 in the one that begins
        // with 30. After the second click nothing is left below.
        foreach (var (first, isMoreBelow) in new[] { (20, true), (30, false) })
        {
            game.Player.Click(arrows.Below);
            game.Player.RunFor(1);
            Assert.Equal((first, true, isMoreBelow), (list.Visible.First, arrows.Above.IsShown, arrows.Below.IsShown));
        }
    }

    [Fact]
    public void A_follower_takes_only_the_heading_of_its_target()
    {
        var target = new SceneObject { Rotation = Quaternion.CreateFromYawPitchRoll(2, .7f, -1) };
        var follower = Open(new UiNode
        {
            Rotation = Quaternion.CreateFromYawPitchRoll(-1, .3f, .5f),
            Components = [new MimicRotationComponent(target, RotationFollowType.FollowY)],
        });
        var expected = Quaternion.CreateFromYawPitchRoll(2, .3f, .5f);
        // A quaternion and its negative are the same rotation, so only the size of the dot product
        // counts.
        Assert.Equal(1, MathF.Abs(Quaternion.Dot(expected, follower.Rotation)), precision: 4);
    }

    [Fact]
    public void Effects_leave_nothing_behind_in_whatever_order_they_end()
    {
        var highlight = new Highlight();
        var saturate = new Saturate();
        var node = Open(new UiNode { Components = [highlight, saturate] });
        // The effect added first ends first. If each put back the tint it had found at its start,
        // this would wipe out the grey, and ending the other would bring the highlight back.
        highlight.IsOn = false;
        Assert.Equal(Tint.Grey, node.Tint);
        saturate.IsOn = false;
        Assert.Equal(Tint.None, node.Tint);
    }

    [Fact]
    public void Particles_that_are_loaded_into_something_grey_wait_until_it_has_its_colour_back()
    {
        var emitter = new ParticleEmitter(new());
        var loader = new AsyncSceneObjectLoader();
        var saturate = new Saturate();
        var node = Open(new UiNode { Components = [saturate, loader] });
        node.Stage.Tools.Get<Templates>().Register("sparks", () => new UiNode { Components = [emitter] });
        loader.LoadSceneObjectInBackground("sparks");
        // No frame runs after the load, so the emitter must be held back as part of being loaded,
        // though the grey was there before it.
        Assert.False(emitter.IsEnabled);
        saturate.IsOn = false;
        Assert.True(emitter.IsEnabled);
    }

    [Fact]
    public void One_timeline_loops_from_each_enabling_and_the_other_plays_while_it_is_held()
    {
        var icons = Open(BehaviourScenes.Timelines()).All<IconView>().ToList();
        var looping = icons.Single(icon => icon.Icon == "sun");
        var held = icons.Single(icon => icon.Icon == "moon");
        game.Player.Hold(held.WindowBounds.Center, 1);
        // The held icon keeps the scale it reached even though its player has stopped.
        Assert.Equal(1.3f, held.Scale.X, precision: 3);
        Assert.False(held.Find<TimelinePlayer>()!.IsPlaying);

        var player = looping.Find<TimelinePlayer>()!;
        Assert.True(player is { IsPlaying: true, Time: > 0 });
        looping.Active = false;
        looping.Active = true;
        // Enabling starts the timeline anew instead of going on from where it was.
        Assert.Equal(0, player.Time);
    }

    T Open<T>(T widget) where T : UiNode
    {
        // The parent only centres the widget. The short run gives it a layout and starts its
        // components, so tests begin with .1 seconds already gone.
        game.Host.Ui[UiStackingCategory.Hud].Add(new UiNode { Align = Align.Center, Children = [widget] });
        game.Player.RunFor(.1);
        return widget;
    }

    sealed class Cell : ListCell<int>
    {
        /// <summary>
        /// The fixed height makes rows of 100, three to a view of 300.
        /// </summary>
        public Cell() => Height = 100;

        protected override void Fill(int item) { }
    }
}
