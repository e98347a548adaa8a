using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tests.Play;

/// <summary>
/// A small child at the keyboard: clicks, drags, scrolls and types anything, quicker than anybody can look, while answers
/// come late or never. Repeatable by its seed.
/// </summary>
sealed class Fumbler(TestIsland island, int seed)
{
    static readonly Key[] Keys = Enum.GetValues<Key>();

    readonly Random random = new(seed);
    int deedsUntilAnswers;

    /// <summary>The last things that it did, for whoever has to repeat them.</summary>
    public Queue<string> Deeds { get; } = [];

    public void Play(TimeSpan time)
    {
        var end = island.Server.Time.GetUtcNow() + time;
        while (island.Server.Time.GetUtcNow() < end && !island.Loop.IsQuitting)
        {
            Do();
            if (--deedsUntilAnswers == 0) LetAnswersThrough();
            if (random.Next(2) == 0) continue; // The next deed comes within the same moment.
            island.Player.RunFor(random.NextDouble());
            if (random.Next(10) == 0) island.Player.Sleep(TimeSpan.FromSeconds(random.Next(30)));
        }
        LetAnswersThrough();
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

    bool IsHome() => island.Loop.IsQuitting || island.Get<IUiStackingService>().Front is null
        && island.Get<ITidewoodGlobalsService>().ActiveFlags == TidewoodFlag.None;

    void Do()
    {
        var player = island.Player;
        switch (random.Next(13))
        {
            case < 6 when player.Ui.All<Pressable>().ToList().FindAll(player.IsReachable) is { Count: > 0 } controls:
                var control = controls[random.Next(controls.Count)];
                Press(control);
                // With the other hand, two of a kind: such as two goods.
                if (random.Next(3) == 0) Press(controls.Last(each => each.GetType() == control.GetType()));
                break;
            case < 8:
                Click(Anywhere());
                break;
            case 8:
                var (from, to) = (Anywhere(), Anywhere());
                Note($"drag {from} {to}");
                player.Drag(from, to, hold: random.Next(2) * .6);
                break;
            case 9:
                var key = Keys[random.Next(Keys.Length)];
                Note($"key {key}");
                player.Press(key);
                break;
            case 10:
                Note("type");
                player.Type(new([.. Enumerable.Range(0, 5).Select(_ => (char)random.Next(32, 1000))]));
                break;
            case 11 when random.Next(5) == 0:
                DisturbAnswers();
                break;
            default:
                Note("scroll");
                player.Scroll(Anywhere(), random.Next(-3, 4));
                break;
        }
    }

    void Press(Pressable control)
    {
        Note($"press {control.Path}");
        Click(control.WindowBounds.Center);
    }

    /// <summary>Without a look at what is there by now.</summary>
    void Click(Vector2 point)
    {
        Note($"click {point}");
        island.Player.PointAt(point);
        island.Player.Press(Key.MouseLeft);
    }

    void DisturbAnswers()
    {
        if (random.Next(2) == 0)
        {
            Note("the next answer is lost");
            var isLost = false;
            island.Wire.Loses = _ => !isLost && (isLost = true);
            return;
        }
        Note("answers are late");
        deedsUntilAnswers = random.Next(1, 8);
        island.Wire.IsSilent = true;
        island.Player.WaitsForOutsideWork = false;
    }

    void LetAnswersThrough()
    {
        deedsUntilAnswers = 0;
        island.Wire.IsSilent = false;
        island.Player.WaitsForOutsideWork = true;
    }

    Vector2 Anywhere() => new(random.Next(1920), random.Next(1080));

    void Note(string deed)
    {
        Deeds.Enqueue(deed);
        if (Deeds.Count > 15) Deeds.Dequeue();
    }
}
