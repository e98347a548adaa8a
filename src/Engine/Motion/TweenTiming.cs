namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>The timing of a tween: a delay, then one loop or several.</summary>
readonly record struct TweenTiming(
    float Seconds, Ease Ease, float Delay = 0, double Rounds = 1, bool BackAndForth = false)
{
    /// <summary>Of all rounds, without the delay.</summary>
    public double Length => Seconds > 0 ? Seconds * Rounds : 0;

    /// <summary>Where the last round leaves things: at the end, or back at the beginning.</summary>
    public float LastShare => BackAndForth && (double.IsInfinity(Rounds) || Rounds % 2 == 0) ? 0 : 1;

    /// <summary>The last moment of the last round belongs to it.</summary>
    public double RoundAt(double time) => Seconds > 0 ? Math.Min(Math.Floor(time / Seconds), Rounds - 1) : 0;

    /// <summary>The eased share of its round covered after <paramref name="time"/>.</summary>
    public float ShareAt(double time)
    {
        var round = RoundAt(time);
        var elapsed = (float)(time - round * Seconds);
        return Ease.Evaluate(BackAndForth && round % 2 == 1 ? Seconds - elapsed : elapsed, Seconds);
    }
}
