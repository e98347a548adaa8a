using System.Diagnostics;
using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Engine.Hosting;

/// <summary>
/// Plays a game on virtual time, with a pointer and keys that press what is really there. It needs no window.
/// </summary>
public sealed class VirtualPlayer
{
    /// <summary>Real time. Both are generous: they only pass in full when a test fails.</summary>
    static readonly TimeSpan PushTimeout = TimeSpan.FromSeconds(20), OutsideWorkTimeout = TimeSpan.FromMinutes(1);

    /// <summary>Seconds. Some things never rest.</summary>
    const double LongestLook = 1;

    readonly GameHost game;
    readonly Queue<Action<InputState>> gestures = [];
    Vector2? pointer;

    public VirtualPlayer(GameHost game)
    {
        this.game = game;
        game.Player = Play;
    }

    /// <summary>Seconds. Months of play go by sooner on a slow screen.</summary>
    public double Frame { get; init; } = 1 / 60d;

    /// <summary>Called with the seconds each frame stands for, so that other clocks can go along.</summary>
    public Action<double> Ticked { get; set; } = _ => { };

    /// <summary>Off: virtual time goes on while requests are under way, such as to reach their timeout.</summary>
    public bool WaitsForOutsideWork { get; set; } = true;

    public UiRoot Ui => game.Ui;

    /// <summary>
    /// Lets time pass, frame by frame. Work outside the game gets the real time it needs to come back first.
    /// </summary>
    public void RunFor(double seconds)
    {
        for (var left = seconds; left > 1e-9; left -= Frame) Step(Math.Min(left, Frame));
    }

    /// <summary>The machine slept: one frame that lasts as long as that.</summary>
    public void Sleep(TimeSpan time) => Step(time.TotalSeconds);

    /// <summary>
    /// Runs until the condition holds. Fails after <paramref name="limit"/> virtual seconds, but not before pushes
    /// have had real time to arrive.
    /// </summary>
    public void Until(Func<bool> condition, double limit = 60, string what = "the condition")
    {
        var clock = Stopwatch.StartNew();
        for (var waited = 0d; !condition(); waited += Frame)
        {
            if (waited > limit && clock.Elapsed > PushTimeout)
                throw new TimeoutException($"{what} didn't come true within {limit} s. Open: {Describe()}");
            if (waited > limit) game.Loop.WaitForPostedWork(TimeSpan.FromMilliseconds(1));
            Step(Frame);
        }
    }

    /// <summary>The front-most visible object of this kind.</summary>
    public T? Find<T>(Func<T, bool>? where = null) where T : class =>
        Ui.All<T>().LastOrDefault(found =>
            found is not Behaviour { Stage.Loop.StandsStill: true } && (where is null || where(found)));

    public T Wait<T>(Func<T, bool>? where = null, double limit = 20) where T : class
    {
        Until(() => Find(where) is not null, limit, typeof(T).Name);
        return Find(where)!;
    }

    public void Click(UiNode target)
    {
        Until(() => IsReachable(target), 10, $"{target.Path} to be reachable");
        Click(() => target.WindowBounds.Center);
    }

    public void ClickAt(Vector2 point) => Click(() => point);

    /// <param name="pause">Seconds between the two clicks.</param>
    public void DoubleClickAt(Vector2 point, double pause = .3)
    {
        ClickAt(point);
        RunFor(pause);
        Do(input => input.Press(Key.MouseLeft, isDoubleClick: true));
        Do(input => input.Release(Key.MouseLeft));
    }

    public void PointAt(Vector2 point) => Do(_ => pointer = point);

    /// <param name="hold">Seconds between the press and the first move.</param>
    public void Drag(Vector2 from, Vector2 to, int frames = 10, double hold = 0)
    {
        LookAt(() => from);
        Do(input => input.Press(Key.MouseLeft));
        RunFor(hold);
        for (var i = 1; i <= frames; i++)
        {
            var at = Vector2.Lerp(from, to, (float)i / frames);
            Do(_ => pointer = at);
        }
        Do(input => input.Release(Key.MouseLeft));
    }

    /// <summary>Keeps the button down for a while.</summary>
    public void Hold(Vector2 point, double seconds)
    {
        LookAt(() => point);
        Do(input => input.Press(Key.MouseLeft));
        RunFor(seconds);
        Do(input => input.Release(Key.MouseLeft));
    }

    /// <param name="held">Keys that are down meanwhile, such as Shift.</param>
    public void Press(Key key, params Key[] held)
    {
        foreach (var other in held) Do(input => input.Press(other));
        Do(input => input.Press(key));
        Do(input => input.Release(key));
        foreach (var other in held) Do(input => input.Release(other));
    }

    public void Type(string text) => Do(input => input.Type(text));

    public void Scroll(Vector2 point, float notches)
    {
        Do(_ => pointer = point);
        Do(input => input.Scroll(new(0, notches)));
    }

    /// <summary>Whether a click on its middle would reach it now.</summary>
    public bool IsReachable(UiNode target)
    {
        Ui.LayOut();
        for (var at = Ui.Pick(target.WindowBounds.Center); at is not null; at = at.Parent as UiNode)
            if (at == target) return true;
        return false;
    }

    void Click(Func<Vector2> place)
    {
        LookAt(place);
        Do(input => input.Press(Key.MouseLeft));
        Do(input => input.Release(Key.MouseLeft));
    }

    /// <summary>
    /// Follows something with the pointer, for as long as a person takes to see it. For a quicker hand, press the
    /// button without this.
    /// </summary>
    void LookAt(Func<Vector2> place)
    {
        PointAt(place());
        for (var waited = 0d; waited < LongestLook && !TakesNextPress(); waited += Frame) PointAt(place());

        bool TakesNextPress() => game.Pointer.TakesPressAt(place(), game.Loop.Now + Frame);
    }

    void Do(Action<InputState> gesture)
    {
        gestures.Enqueue(gesture);
        Step(Frame);
    }

    void Play(InputState input)
    {
        if (gestures.TryDequeue(out var gesture)) gesture(input);
        input.Pointer = pointer;
    }

    void Step(double seconds)
    {
        var start = Stopwatch.GetTimestamp();
        while (WaitsForOutsideWork && game.Loop.OutsideWork > 0)
        {
            if (Stopwatch.GetElapsedTime(start) > OutsideWorkTimeout)
                throw new TimeoutException($"Work outside the game hasn't come back. Open: {Describe()}");
            game.Loop.WaitForOutsideWork(OutsideWorkTimeout);
            game.Loop.ResumeTasks();
        }
        Ticked(seconds);
        game.Frame(seconds);
    }

    string Describe() => string.Join(", ", game.Views.Views.Select(view => view.GetType().Name));
}
