using System.Runtime.CompilerServices;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>
/// An animation over time. It starts by itself and belongs to an object: if that is switched off, the tween jumps to
/// its end, so that nothing stays halfway. Awaiting it always returns, cancelled unless it completed.
/// </summary>
public abstract class Tween
{
    enum Status { Active, Completed, Killed }

    TweenTiming timing;
    Status status;
    double time, round, shown = -1;
    bool isBegun, isPaused;
    Action? updated, ended;
    TaskCompletionSource? waiting;

    private protected Tween(Behaviour owner, float seconds, Ease ease)
    {
        Owner = owner;
        timing = new(seconds, ease);
        owner.Stage.Tweens.Add(this);
    }

    public Behaviour Owner { get; }

    /// <summary>The length of one round, without the delay.</summary>
    public float Seconds
    {
        get => timing.Seconds;
        private protected set => timing = timing with { Seconds = value };
    }

    /// <summary>Neither at its end nor killed; it may be paused or wait out its delay.</summary>
    public bool IsActive => status == Status.Active;

    public Task Ended => status switch
    {
        Status.Completed => Task.CompletedTask,
        Status.Killed => Task.FromCanceled(new(true)),
        _ => (waiting ??= new()).Task,
    };

    /// <summary>The property it changes; a newer tween of the same one replaces it.</summary>
    internal virtual (object? Target, object? Property) Subject => default;

    /// <summary>Whether a sequence drives it.</summary>
    internal bool IsPart { get; set; }

    internal bool IsBegun => isBegun;

    internal double Length => timing.Delay + timing.Length;

    internal double Remaining => Length - time;

    public TaskAwaiter GetAwaiter() => Ended.GetAwaiter();

    public Tween After(float seconds)
    {
        timing = timing with { Delay = seconds };
        return this;
    }

    /// <summary>Endless, unless a number is given.</summary>
    public Tween Repeat(double times = double.PositiveInfinity, bool backAndForth = false)
    {
        timing = timing with { Rounds = times, BackAndForth = backAndForth };
        return this;
    }

    public Tween OnUpdate(Action call)
    {
        updated += call;
        return this;
    }

    /// <summary>Called when it comes to its end, not when it is killed.</summary>
    public Tween OnEnd(Action call)
    {
        ended += call;
        return this;
    }

    public Tween Pause()
    {
        isPaused = true;
        return this;
    }

    public Tween Play()
    {
        isPaused = false;
        return this;
    }

    /// <summary>Goes to the end now, with all callbacks.</summary>
    public void Complete()
    {
        if (!IsActive) return;
        Begin();
        Show(timing.LastShare);
        updated?.Invoke();
        End(Status.Completed);
    }

    /// <summary>Leaves everything as it is now, without callbacks.</summary>
    public void Kill() => End(Status.Killed);

    /// <summary>Undoes what it did and plays again.</summary>
    public void Restart()
    {
        Seek(-1);
        status = Status.Active;
        time = 0;
        isPaused = false;
        if (!IsPart) Owner.Stage.Tweens.Add(this);
    }

    internal void Advance(float delta)
    {
        if (!isPaused) Seek(time + delta);
    }

    /// <summary>Applies its state at a point in time. Before its start, the original values apply.</summary>
    internal void Seek(double moment)
    {
        time = moment;
        var at = Math.Min(time - timing.Delay, timing.Length);
        if (at >= 0 && at == shown) return;
        if (at < 0)
        {
            if (isBegun) Rewind();
            isBegun = false;
            shown = -1;
            round = 0;
            status = Status.Active;
            return;
        }
        Begin();
        shown = at;
        if (!timing.BackAndForth && round != timing.RoundAt(at)) NextRound(timing.RoundAt(at));
        Show(timing.ShareAt(at));
        updated?.Invoke();
        if (at >= timing.Length) End(Status.Completed);
    }

    /// <summary>
    /// Its object was disabled: skips to the final state, so that the object looks right when shown again.
    /// </summary>
    internal void Settle()
    {
        if (!IsActive) return;
        Begin();
        Arrive(timing.LastShare);
        End(Status.Killed);
    }

    /// <summary>A newer tween takes over what this one changes.</summary>
    internal virtual void GiveWay() => Kill();

    /// <summary>Called before it changes anything.</summary>
    private protected virtual void OnBegin() { }

    /// <summary>Applies the state for an eased fraction of one loop.</summary>
    private protected abstract void Show(float share);

    /// <summary>Like <see cref="Show"/>, but without any callbacks.</summary>
    private protected virtual void Arrive(float share) => Show(share);

    private protected virtual void Rewind() => Show(0);

    private protected virtual void OnKilled() { }

    void Begin()
    {
        if (isBegun) return;
        if (!IsPart) Owner.Stage.Tweens.Replace(this);
        isBegun = true;
        OnBegin();
    }

    void NextRound(double next)
    {
        Show(1);
        Rewind();
        round = next;
    }

    void End(Status how)
    {
        if (!IsActive) return;
        status = how;
        var waiter = waiting;
        waiting = null;
        if (how == Status.Completed)
        {
            if (ended is not null) Guard.Run(ended);
            waiter?.SetResult();
        }
        else
        {
            OnKilled();
            waiter?.SetCanceled();
        }
    }
}
