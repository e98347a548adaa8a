using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>Advances the tweens of one stage, once a frame.</summary>
sealed class Tweens
{
    readonly List<Tween> running = [];
    readonly HashSet<Tween> known = [];
    readonly HashSet<Behaviour> owners = [];
    readonly Predicate<Tween> isDone;

    public Tweens() => isDone = IsDone;

    public int Count => running.Count;

    /// <summary>Those that start during the frame are moved in the next one.</summary>
    public void Advance(float delta)
    {
        var count = running.Count;
        if (count == 0) return;
        for (var i = 0; i < count; i++)
            if (running[i] is { IsActive: true, IsPart: false, Owner.Stage.Loop.StandsStill: false } tween)
                Advance(tween, delta);
        running.RemoveAll(isDone);
    }

    internal void Add(Tween tween)
    {
        if (known.Add(tween)) running.Add(tween);
        if (tween.Owner.IsEnabled && !owners.Contains(tween.Owner)) Follow(tween.Owner);
    }

    /// <summary>A new tween replaces a running one of the same property, so callers needn't track them.</summary>
    internal void Replace(Tween newer)
    {
        if (newer.Subject.Target is null) return;
        var count = running.Count;
        for (var i = 0; i < count; i++)
            if (running[i] is { IsActive: true, IsBegun: true, IsPart: false } older
                && older.Owner == newer.Owner && older.Subject == newer.Subject) older.GiveWay();
    }

    void Advance(Tween tween, float delta)
    {
        try
        {
            if (!owners.Contains(tween.Owner)) Follow(tween.Owner);
            if (tween.IsActive) tween.Advance(delta);
        }
        catch (Exception exception)
        {
            Log.Exception(tween.Owner.GetType(), exception);
            tween.Kill();
        }
    }

    /// <summary>
    /// An object may get its tweens before it is switched on, but then must be on in the first frame.
    /// </summary>
    void Follow(Behaviour owner)
    {
        owners.Add(owner);
        owner.UntilDisabled.UnsafeRegister(_ => LetGo(owner), null);
    }

    /// <summary>In the order in which they would have ended.</summary>
    void LetGo(Behaviour owner)
    {
        owners.Remove(owner);
        var left = running.Where(tween => tween is { IsActive: true, IsPart: false } && tween.Owner == owner);
        foreach (var tween in left.OrderBy(tween => tween.Remaining).ToList()) Guard.Run(tween, last => last.Settle());
    }

    bool IsDone(Tween tween)
    {
        if (tween is { IsActive: true, IsPart: false }) return false;
        known.Remove(tween);
        return true;
    }
}
