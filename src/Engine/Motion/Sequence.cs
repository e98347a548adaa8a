/*
 * Drives tweens and calls from one share on a common time line. Append, Wait and Insert build a
 * list sorted by start and stretch Seconds. Show turns the share into a time and seeks each step
 * to its own local time, while Arrive, Rewind and OnKilled pass their events on to the steps.
 */
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>Several tweens and calls on one time line, which repeats, eases, pauses and ends as one.</summary>
public sealed class Sequence(Behaviour owner, Ease ease = Ease.Linear) : Tween(owner, 0, ease)
{
    readonly List<(float Start, Tween Tween)> steps = [];
    float last;

    /// <summary>After everything that is there already.</summary>
    public Sequence Append(Tween step) => Insert(Seconds, step);

    public Sequence Append(Action call) => Insert(Seconds, call);

    public Sequence Wait(float seconds)
    {
        Seconds += seconds;
        return this;
    }

    public Sequence Insert(float start, Action call) => Insert(start, new Call(Owner, call));

    public Sequence Insert(float start, Tween step)
    {
        step.IsPart = true;
        // Goes behind steps of equal start, so the list stays sorted: with starts 0, 1, 1, another
        // 1 lands at index 3.
        var index = steps.FindLastIndex(other => other.Start <= start) + 1;
        steps.Insert(index, (start, step));
        Seconds = Math.Max(Seconds, start + (float)step.Length);
        return this;
    }

    /// <summary>Backwards, the last step is undone first.</summary>
    private protected override void Show(float share)
    {
        var time = share * Seconds;
        var isForward = time >= last;
        last = time;
        for (var i = 0; i < steps.Count; i++)
        {
            var (start, step) = steps[isForward ? i : steps.Count - 1 - i];
            step.Seek(time - start);
        }
    }

    private protected override void Arrive(float share)
    {
        // Settled by end, not by start, so the step that ends last has the last word on a shared
        // property.
        if (share == 0) Rewind();
        else foreach (var (_, step) in steps.OrderBy(step => step.Start + step.Tween.Length)) step.Settle();
    }

    private protected override void Rewind()
    {
        for (var i = steps.Count - 1; i >= 0; i--) steps[i].Tween.Seek(-1);
        // Lets a following Show at time 0 or later count as forward.
        last = 0;
    }

    private protected override void OnKilled()
    {
        foreach (var (_, step) in steps) step.Kill();
    }

    sealed class Call(Behaviour owner, Action call) : Tween(owner, 0, Ease.Linear)
    {
        private protected override void Show(float share) => call();

        /// <summary>
        /// Empty, so settling doesn't make the call again.
        /// </summary>
        private protected override void Arrive(float share) { }

        private protected override void Rewind() { }
    }
}
