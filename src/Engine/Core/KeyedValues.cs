namespace Kestrel.Tidewood.Engine.Core;

/// <summary>
/// Observable values by key, created on first use. They are read from <paramref name="now"/>; the owner calls
/// <see cref="Refresh"/> after a change.
/// </summary>
public sealed class KeyedValues<TKey, T>(Func<TKey, T> now) where TKey : notnull
{
    readonly Dictionary<TKey, Value<T>> values = [];

    public IValue<T> this[TKey key]
    {
        get
        {
            if (!values.TryGetValue(key, out var value)) values[key] = value = new(now(key));
            return value;
        }
    }

    public void Refresh()
    {
        foreach (var (key, value) in values.ToArray()) value.Current = now(key);
    }
}
