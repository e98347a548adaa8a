using System.Globalization;
using Kestrel.Tidewood.Engine.Assets;
using Kestrel.Tidewood.Engine.Hosting;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Engine.Bench;

/// <summary>What our own code needs for a frame of the interface: everything but the graphics card's part.</summary>
static class Interface
{
    const double Frame = 1 / 60d;

    public static void Run()
    {
        OpenDialog();
        Scroll();
        CountDown();
    }

    static GameHost Start()
    {
        var assets = new FolderAssets(Path.Combine(AppContext.BaseDirectory, "assets"));
        var game = new GameHost(new NoScreen { IsDrawn = true, Size = new(1920, 1080) }, new NoTextures(), assets);
        game.Stage.Tools.Add<ITimeService>(new LoopClock(game.Loop));
        return game;
    }

    static void Settle(GameHost game, int frames = 60)
    {
        for (var frame = 0; frame < frames; frame++) game.Frame(Frame);
    }

    static void OpenDialog()
    {
        using var game = Start();
        foreach (var name in new[] { "dialogs/question", "dialogs/cards", "dialogs/cards" })
        {
            var opening = Measure.Once(() =>
            {
                game.Gallery.Show(name);
                game.Frame(Frame);
            });
            var next = Measure.Once(() => game.Frame(Frame));
            Console.WriteLine($"Opening {name}{opening,8:0.0} ms, the frame after that{next,8:0.0} ms");
            game.Views.Views[0].CompleteWithDefault();
            Settle(game);
        }
    }

    static void Scroll()
    {
        using var game = Start();
        var list = new RecyclingList<int, EntryCell> { Spacing = 12, Items = [.. Enumerable.Range(0, 10_000)] };
        game.Ui[UiStackingCategory.Hud].Add(list);
        Settle(game);
        foreach (var speed in new[] { 0, 20, 200 })
        {
            list.Scroll = 0;
            var times = Enumerable.Range(0, 600).Select(_ =>
            {
                list.Scroll += speed;
                return Measure.Once(() => game.Frame(Frame));
            }).Order().ToList();
            var (middle, most) = (times[times.Count / 2], times[^3]);
            Console.WriteLine($"10,000 entries, {speed,3} units a frame{middle,8:0.00} ms, at most{most,8:0.00} ms");
        }
    }

    static void CountDown()
    {
        using var game = Start();
        var grid = game.Ui[UiStackingCategory.Hud].Add(new Grid { Columns = 10 });
        for (var i = 0; i < 100; i++) grid.Add(new Countdown { EndTimestamp = 5000 + i * 61 });
        Settle(game, 120);
        var painted = game.Pictures.Painted;
        Settle(game, 600);
        Console.WriteLine($"Painted in 10 s with 100 countdowns{game.Pictures.Painted - painted,8} pictures");
    }

    sealed class EntryCell : ListCell<int>
    {
        readonly IconView icon = new();
        readonly Label name = new(), text = new(), number = new();

        public EntryCell()
        {
            Height = 90;
            Children = [new Panel { Children = [new Row { Spacing = 20, Children = [icon, name, text, number] }] }];
        }

        protected override void Fill(int item)
        {
            icon.Icon = item % 2 == 0 ? "coin" : "gem";
            (name.Text, text.Text) = ($"Entry number {item}", "Some words that are the same in each");
            number.Text = (item * 37).ToString(CultureInfo.InvariantCulture);
        }
    }
}
