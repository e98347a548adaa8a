namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>Counts from one number to another. Both can be set before each playing.</summary>
/// <param name="show">Called only when the number is another one.</param>
public sealed class CountNumberTrack(float start, float end, Action<long> show) : Track
{
    long startValue, endValue;
    long? shown;

    public void SetValues(long from, long to) => (startValue, endValue) = (from, to);

    internal override void Show(float time)
    {
        if (time < start) return;
        var share = (decimal)Ease.Linear.Evaluate(time - start, end - start);
        var number = (long)(startValue + ((decimal)endValue - startValue) * share);
        if (number == shown) return;
        shown = number;
        show(number);
    }

    internal override void Rest() => shown = null;
}
