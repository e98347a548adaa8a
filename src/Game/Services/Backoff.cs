namespace Kestrel.Tidewood.Game.Services;

/// <summary>Pauses between attempts that keep failing: 2, 4, 8 seconds and so on, up to 64.</summary>
public sealed class Backoff
{
    const int LargestExponent = 6;

    int failures;

    public int NextPauseInSeconds() => 1 << (failures = Math.Min(LargestExponent, failures + 1));

    public void Reset() => failures = 0;
}
