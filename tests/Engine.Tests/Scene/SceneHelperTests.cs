/*
 * Checks the scene helpers that spawn, animate, fit and announce things, each inside a whole
 * TestGame. Templates registered under a name supply the objects that spawners, effects and model
 * views create. Some results are read straight after a change, which shows that the helper reacts
 * within the call; others need RunFor, which advances game time so that layout and durations can
 * take effect. The game is shared state within one test and is disposed after it.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Drawing.Loaded;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Pooling;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Tests.Ui;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Tests.Scene;

public sealed class SceneHelperTests : IDisposable
{
    readonly TestGame game = new();

    Stage Stage => game.Host.Stage;

    Templates Templates => Stage.Tools.Get<Templates>();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_condition_swaps_what_is_spawned(bool isPooled)
    {
        Templates.Register("day", () => new() { Name = "day" });
        Templates.Register("night", () => new() { Name = "night" });
        var spawner = new SpawnOnCondition(new ActiveSceneCondition(Stage, "Day"))
        {
            WhenTrue = "day", WhenFalse = "night", ShouldUsePooling = isPooled,
        };
        // No active scene named "Day" has been set yet, so the condition is false and the spawner
        // creates "night" as soon as it joins the stage.
        var sky = Stage.Root.Add(new SceneObject { Components = [spawner] });
        Assert.Equal("night", Assert.Single(sky.Children).Name);

        Stage.ActiveScene = "Day";
        // Single also proves that "night" has left: the swap removes the old child in the same
        // call that changes the scene.
        var day = Assert.Single(sky.Children);
        Assert.Equal("day", day.Name);
        sky.Active = false;
        // Disabling a pooled spawner hands its child back to the pool, so the sky is empty.
        // Without pooling the child stays where it is.
        Assert.Equal(isPooled, sky.Children is []);
        sky.Active = true;
        // Either way the same instance is there again: taken back from the pool, or never removed.
        Assert.Same(day, Assert.Single(sky.Children));
    }

    [Fact]
    public void What_is_spawned_elsewhere_goes_with_its_spawner()
    {
        Templates.Register("day", () => new());
        var sky = Stage.Root.Add(new SceneObject());
        var spawner = new SpawnOnCondition(StaticCondition.AlwaysTrue) { WhenTrue = "day", TargetWhereToSpawn = sky };
        var clock = Stage.Root.Add(new SceneObject { Components = [spawner] });
        // The child hangs under sky and not under the spawner's own object, so destroying clock
        // would not reach it through the tree. The spawner has to remove it.
        Assert.Single(sky.Children);
        clock.Destroy();
        Assert.Empty(sky.Children);
    }

    [Fact]
    public void A_condition_picks_the_timeline_and_shows_its_first_frame_at_once()
    {
        var isOpen = new Value<bool>();
        var door = new SceneObject();
        var player = new TimelinePlayer();
        Timeline opening = new(1) { Tracks = [Track.On(door, .5f, 1)] }, closing = new(1);
        Stage.Root.Add(new SceneObject
        {
            Children = [door],
            Components = [player, new PlayTimelineOnCondition(isOpen, [new(player, opening, closing)])],
        });
        // The condition starts out false, so the second timeline of the pair is assigned on
        // joining the stage, before any frame runs.
        Assert.Same(closing, player.Timeline);
        isOpen.Current = true;
        // No frame runs after the change. The door's track begins at .5, so the door is already
        // off only if time 0 of the opening timeline was applied at once.
        Assert.False(door.Active);
    }

    [Fact]
    public void An_effect_goes_back_to_its_pool_as_it_was_after_its_duration()
    {
        Templates.Register("puff", () =>
        {
            // Life is far longer than Duration, so a return after about half a second shows that
            // Duration decides and not the last particle.
            var emitter = new ParticleEmitter(new() { Burst = 3, Duration = .5f, Life = 9 });
            return new() { Components = [emitter, new ParticleVFXHelper(emitter), new ResetTransform()] };
        });
        var playing = VFXUtils.SpawnVfxAsync(Vector3.One, "puff", Stage.Tools.Get<IPoolingService>());
        // The effect is looked up before any frame has run, so the spawn must happen inside the
        // call, while the task stays open until the effect has ended.
        var puff = Stage.Root.Find<ParticleVFXHelper>()!.Object;
        game.Player.RunFor(.4);
        Assert.Equal((true, Vector3.One), (puff.IsEnabled, puff.WorldPosition));
        // Together with the .4 above this makes .6 seconds, just past the duration of .5.
        game.Player.RunFor(.2);
        Assert.True(playing.IsCompletedSuccessfully);
        // It was spawned at (1, 1, 1), so a position of zero shows that the transform was reset on
        // its way back.
        Assert.Equal(("puff_Pool", Vector3.Zero), (puff.Parent!.Name, puff.Position));
    }

    [Fact]
    public void Insets_move_rectangles_from_their_original_place_and_back()
    {
        var corner = new UiNode { Width = 100, Height = 100, Align = Align.Start, Margin = 10 };
        var hud = game.Host.Ui[UiStackingCategory.Hud];
        hud.Add(corner).Add(new NotchHelper(new NotchUiRect(corner).UpdateAnchors()));
        // Growing, shrinking and zero insets in turn show that each is applied to the original
        // place. The margin of 10 gives y = 40, 60 and 10; offsets that added up would give 90 at
        // the second step.
        foreach (var inset in new[] { 30, 50, 0 })
        {
            game.Host.Ui.SafeAreaInsets = new(0, inset, 0, inset);
            game.Player.RunFor(.1);
            Assert.Equal(new(10, 10 + inset), corner.WindowBounds.Position);
        }

        // This node lies against the right border of the screen, where only two of its four
        // corners count as visible.
        var edge = hud.Add(new UiNode { Width = 100, Height = 100, AlignX = Align.End });
        game.Player.RunFor(.1);
        Assert.True(corner.IsFullyInsideScreen());
        Assert.Equal(2, edge.CountVisibleCornersOnScreen());
        PanelPositioningHelper.GetContextPanelPositionForUiRect(edge, corner, hud, out var showFromBottom);
        Assert.True(showFromBottom);
    }

    [Theory]
    [InlineData(Alignment.LeftUp, 0, 0)]
    [InlineData(Alignment.Center, .5f, .5f)]
    [InlineData(Alignment.RightBottom, 1, 1)]
    public void A_model_fits_its_rectangle_whatever_lies_on_the_ignored_layers(Alignment alignment, float x, float y)
    {
        // A triangle 1 wide and 9 high. The child in the template uses the same model far off to
        // the side, so counting it in the bounds would make the whole much wider and the fitted
        // mast much smaller.
        var mast = new Model([Corner(0, 0), Corner(1, 0), Corner(0, 9)]);
        Templates.Register("boat", () => new ModelObject
        {
            Model = mast,
            Children = [new ModelObject { Model = mast, Position = new(50), Layer = LayerConstants.HideInUiLayer }],
        });
        // The view is first laid out with no width at all and gets 400 only later, so the fit has
        // to recover from having had no room.
        var view = new FitModelToUiRect("boat") { Width = 0, Height = 200, Alignment = alignment };
        view.RelativePadding = new(.1f);
        view.Add(new UpdateLoadedObjectLayerOnEnable(view.Loader, 5));
        view.Add(new UpdateLoadedObjectMaterialProperties(view.Loader, new MaterialPropertyFloat("Opacity", .5f)));
        game.Host.Ui[UiStackingCategory.Hud].Add(view);
        game.Player.RunFor(.1);
        view.Width = 400;
        game.Player.RunFor(.1);

        var box = view.ModelBounds;
        // A relative padding of .1 leaves 180 of the 200 units of height. At 1 to 9 the width
        // comes to about 20, and the range below leaves room for perspective.
        Assert.Equal(180, box.Height, .01);
        Assert.InRange(box.Width, 10, 40);
        // Alignment shares out the space that is left: 400 less the box across and 20 down.
        // Centred, the box therefore starts at y = 10.
        Assert.Equal((400 - box.Width) * x, box.X, .01);
        Assert.Equal(20 * y, box.Y, .01);
        // The layer change gives 5 to one part and leaves the part on the ignored layer at 14,
        // while the opacity reaches both.
        Assert.Equal(
            [(5, .5f), (14, .5f)], view.All<ModelObject>().Select(part => (part.Layer, part.Appearance.Opacity)));

        static Vertex Corner(float x, float y) => new(new(x, y, 0), Vector3.UnitZ, Rgb.White, 0);
    }

    [Fact]
    public void Each_change_between_foreground_and_background_is_announced_once()
    {
        var heard = "";
        Stage.Events.AddListener<ApplicationDidExitForegroundEvent>(_ => heard += "exit ");
        Stage.Events.AddListener<ApplicationDidEnterForegroundEvent>(_ => heard += "enter ");
        var lifecycle = Stage.Tools.Get<ApplicationLifecycleService>();
        // Being minimised counts as background even with focus. The first step exits, the next two
        // change only the focus and stay silent, and the last one enters again.
        foreach (var (hasFocus, isMinimised) in new[] { (true, true), (false, true), (true, true), (true, false) })
            lifecycle.Update(hasFocus, isMinimised, game.Screen.Size);
        // Quitting from the foreground gives the last "exit", without another Update.
        Stage.Loop.Quit();
        Assert.Equal("exit enter exit ", heard);
    }

    public void Dispose() => game.Dispose();
}
