using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>A small child at the keyboard: clicks, drags, scrolls and types anything, repeatable by its seed.</summary>
sealed class Fumbler(TestIsland island, int seed)
{
    static readonly Key[] Keys = Enum.GetValues<Key>();

    readonly Random random = new(seed);

    /// <summary>The last things that it did, for whoever has to repeat them.</summary>
    public Queue<string> Deeds { get; } = [];

    public void Play(TimeSpan time)
    {
        var end = island.Server.Time.GetUtcNow() + time;
        while (island.Server.Time.GetUtcNow() < end)
        {
            Do();
            island.Player.RunFor(random.NextDouble());
            if (random.Next(10) == 0) island.Player.Sleep(TimeSpan.FromSeconds(random.Next(30)));
        }
    }

    /// <summary>Whether Escape leads back to the island from wherever it has ended up.</summary>
    public bool CanGetHome()
    {
        for (var tries = 0; tries < 60 && !IsHome(); tries++)
        {
            island.Player.Press(Key.Escape);
            island.Player.RunFor(1);
        }
        return IsHome();
    }

    bool IsHome() => island.Get<IUiStackingService>().Front is null
        && island.Get<ITidewoodGlobalsService>().ActiveFlags == TidewoodFlag.None;

    void Do()
    {
        var player = island.Player;
        switch (random.Next(10))
        {
            case < 5 when player.Ui.All<Pressable>().Where(player.IsReachable).ToList() is { Count: > 0 } controls:
                var control = controls[random.Next(controls.Count)];
                Note($"press {control.Path}");
                player.ClickAt(control.WindowBounds.Center);
                break;
            case < 7:
                var point = Anywhere();
                Note($"click {point}");
                player.ClickAt(point);
                break;
            case 7:
                var (from, to) = (Anywhere(), Anywhere());
                Note($"drag {from} {to}");
                player.Drag(from, to, hold: random.Next(2) * .6);
                break;
            case 8:
                var key = Keys[random.Next(Keys.Length)];
                Note($"key {key}");
                player.Press(key);
                break;
            default:
                Note("type and scroll");
                player.Type(new([.. Enumerable.Range(0, 5).Select(_ => (char)random.Next(32, 1000))]));
                player.Scroll(Anywhere(), random.Next(-3, 4));
                break;
        }
    }

    Vector2 Anywhere() => new(random.Next(1920), random.Next(1080));

    void Note(string deed)
    {
        Deeds.Enqueue(deed);
        if (Deeds.Count > 15) Deeds.Dequeue();
    }
}
