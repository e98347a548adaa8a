/*
 * Lists the flags of each hold and publishes their union, recombined after every hold and release.
 */
namespace Kestrel.Tidewood.Engine.Core;

/// <summary>Reference-counted flags: each stays set until its last holder releases it.</summary>
public sealed class HeldFlags<TFlags> : IValue<TFlags> where TFlags : struct, Enum
{
    readonly List<TFlags> held = [];
    readonly Value<TFlags> all = new();

    public TFlags Current => all.Current;

    public IDisposable Watch(Action<TFlags> listener) => all.Watch(listener);

    public IDisposable Hold(TFlags flags)
    {
        held.Add(flags);
        Combine();
        // Runs only once, so a second Dispose can't remove another holder's equal entry.
        return new DisposeAction(() =>
        {
            held.Remove(flags);
            Combine();
        });
    }

    /// <summary>
    /// Holding 1 and 4 gives 5; with nothing held it is 0.
    /// </summary>
    void Combine() => all.Current =
        (TFlags)Enum.ToObject(typeof(TFlags), held.Aggregate(0L, (sum, flags) => sum | Convert.ToInt64(flags)));
}
