/*
 * Runs a GameHost with NoScreen and NoTextures to measure the interface's own work. Show adds a
 * scene to the Hud and lets 120 frames pass, so that building and first layout stay out of the
 * figures. Press then counts frames until something is painted, while Scroll and Tick time single
 * frames.
 */
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Engine.Bench;

/// <summary>Frames with nothing but interface: laid out and painted as in the game, but not shown.</summary>
static class Interface
{
    const int FramesPerSecond = 60, Rows = 10_000, Countdowns = 100;

    public static void Run()
    {
        Figures.Title("Interface, our own work in a frame");
        Press();
        Scroll();
        Tick();
    }

    static void Press()
    {
        var button = new Button { Label = new() { Text = "Build" } };
        using var game = Show(new UiNode { Align = Align.Center, Children = [button] });
        // The pointer rests on the button for 60 frames first, so that any repaint for hovering is
        // over before the press.
        game.Player = input => input.Pointer = button.WindowBounds.Center;
        for (var i = 0; i < FramesPerSecond; i++) Frame(game);
        // Added to the handler above, so the pointer stays on the button while it is pressed.
        game.Player += input => input.Press(Key.MouseLeft);
        var frames = 0;
        var painted = game.Pictures.Painted;
        // A repaint in the very first frame gives 1. Whatever is painted ends the count, so
        // nothing else in the scene may change.
        for (; game.Pictures.Painted == painted; frames++) Frame(game);
        Figures.Print("frames until a pressed button looks pressed", frames, "", atMost: 1);
    }

    static void Scroll()
    {
        var list = new RecyclingList<int, ListRow>
        {
            Width = 900,
            Height = 900,
            Items = [.. Enumerable.Range(1, Rows)],
        };
        using var game = Show(list);
        // 600 frames scroll 60,000 far, well short of the end: 10,000 rows of height 96 make
        // 960,000.
        var times = Enumerable.Range(0, 600).Select(_ => Measure.Once(() =>
        {
            list.Scroll += 100; // a new row in each frame
            Frame(game);
        }));
        Figures.Print($"a list of {Rows:#,0} rows while it scrolls", Measure.Median(times), "ms", atMost: 2);
    }

    static void Tick()
    {
        // The ends lie 60 apart, at 1060, 1120 and so on, so the countdowns tick in step.
        var countdowns = Enumerable.Range(1, Countdowns).Select(i => new Countdown { EndTimestamp = 1000 + i * 60 });
        using var game = Show(new Grid { Columns = 10, Children = [.. countdowns] });
        // The slowest of 60 frames stands for the one in which the countdowns tick; the median is
        // over ten such seconds.
        var seconds = Enumerable.Range(0, 10).Select(_ =>
            Enumerable.Range(0, FramesPerSecond).Max(_ => Measure.Once(() => Frame(game))));
        Figures.Print($"{Countdowns} countdowns when they tick, once a second", Measure.Median(seconds), "ms");
    }

    static GameHost Show(UiNode scene)
    {
        var assets = new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets"));
        var game = new GameHost(new NoScreen { IsDrawn = true }, new NoTextures(), assets);
        game.Stage.Tools.AddTool<ITimeService>(new LoopClock(game.Loop));
        game.Ui[UiStackingCategory.Hud].Add(scene);
        for (var i = 0; i < 2 * FramesPerSecond; i++) Frame(game);
        return game;
    }

    static void Frame(GameHost game) => game.Frame(1d / FramesPerSecond);
}
