namespace Kestrel.Tidewood.Engine.Core;

/// <summary>
/// Many values of one kind, each there from the moment somebody asks for it. Their owner knows the truth in
/// <paramref name="now"/> and calls <see cref="Refresh"/> after changing it.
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
