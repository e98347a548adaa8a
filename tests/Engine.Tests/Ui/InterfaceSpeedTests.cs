/*
 * Checks that an interface at rest costs nothing: no allocations, events or repainted pictures.
 * The game host runs on a screen and textures without a real window, and Run steps it at 60 frames
 * a second. Each test first lets the scene settle, then takes a counter, runs on and compares.
 * Work that is still arriving during the measured time would count, so the order matters.
 */
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class InterfaceSpeedTests : IDisposable
{
    readonly NoScreen screen = new() { IsDrawn = true };
    readonly GameHost game;

    public InterfaceSpeedTests() =>
        game = new(screen, new NoTextures(), new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets")));

    public void Dispose() => game.Dispose();

    void Run(double seconds)
    {
        // Steps the host directly, so nothing a virtual player does is measured. Run(2.5) makes
        // 150 frames.
        for (var frame = 0; frame < seconds * 60; frame++) game.Frame(1 / 60d);
    }

    [Theory]
    [InlineData("dialogs/cards")]
    [InlineData("widgets/fields")]
    [InlineData("widgets/numbers")]
    public void A_scene_that_has_settled_allocates_nothing(string scene)
    {
        _ = game.Gallery.ShowAsync(scene).Result;
        var player = new VirtualPlayer(game);
        var allocated = long.MaxValue;
        // One quiet second is enough. Each round settles and measures anew, and the starting value
        // of allocated makes sure that the first round runs.
        for (var seconds = 0; allocated > 0 && seconds < 20; seconds++)
        {
            player.RunFor(1); // Pictures may still arrive.
            var before = GC.GetAllocatedBytesForCurrentThread();
            Run(1);
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Assert.Equal(0, allocated);
    }

    /// <summary>In most windows, sizes in layout units don't come out even.</summary>
    [Fact]
    public void At_rest_it_sends_no_event_and_paints_nothing_in_any_window()
    {
        var done = (Events: 0, Pictures: 0);
        game.Stage.Events.AddListener<UiScaleChangedEvent>(_ => done.Events++);
        _ = game.Gallery.ShowAsync("dialogs/cards").Result;
        var player = new VirtualPlayer(game);
        player.RunFor(2);
        var restless = new List<string>();
        for (var width = 800; width <= 3840; width += 95)
        {
            // Sizes and factors are spread out on purpose: a width of 800 gives a height of 700
            // and a factor of 1.4. Heights stay between 600 and 1699.
            screen.Size = new(width, 600 + width * 7 % 1100);
            game.Ui.PlayersFactor = 1 + width % 3 * .2f;
            player.RunFor(.2); // Pictures may still arrive.
            // Resizing may itself send events and paint, so the events start again from 0 and the
            // pictures from their current count.
            done = (0, game.Pictures.Painted);
            Run(.2);
            // Windows are collected instead of failing at the first, so the report names each one
            // that was not at rest.
            if (done != (0, game.Pictures.Painted)) restless.Add($"{screen.Size} × {game.Ui.PlayersFactor}: {done}");
        }
        Assert.Empty(restless);
    }

    [Fact]
    public void Running_times_repaint_only_their_own_texts()
    {
        // The countdowns read the loop's time, so their ticks depend on the frames run and not on
        // the real clock.
        game.Stage.Tools.AddTool<ITimeService>(new LoopClock(game.Loop));
        var grid = game.Ui[UiStackingCategory.Hud].Add(new Grid { Columns = 10 });
        // End times lie whole minutes apart, so all hundred texts change at the same moments.
        for (var i = 1; i <= 100; i++) grid.Add(new Button { Label = new Countdown { EndTimestamp = 1000 + i * 60 } });
        // Stopping halfway between two ticks puts exactly three of them into the next three
        // seconds, clear of rounding at the edges.
        Run(2.5);
        var before = game.Pictures.Painted;
        Run(3);
        // Each tick repaints one picture per countdown. A repainted button or grid would raise the
        // count above 300.
        Assert.Equal(3 * 100, game.Pictures.Painted - before);
    }
}
