namespace Kestrel.Tidewood.Engine.Core;

/// <summary>A value that can be watched. Only its owner, who holds the <see cref="Value{T}"/>, writes it.</summary>
public interface IValue<out T>
{
    T Current { get; }

    /// <summary>Calls at once with the current value, then after each change, until disposed.</summary>
    IDisposable Watch(Action<T> listener);
}

public sealed class Value<T>(T initial) : IValue<T>
{
    readonly List<Action<T>> listeners = [];
    T current = initial;

    public Value() : this(default!) { }

    public T Current
    {
        get => current;
        set
        {
            if (EqualityComparer<T>.Default.Equals(current, value)) return;
            current = value;
            Announce();
        }
    }

    /// <summary>Notifies all watchers again: for values that were mutated in place.</summary>
    public void Announce()
    {
        if (listeners.Count == 0) return;
        foreach (var listener in listeners.ToArray())
            if (listeners.Contains(listener)) Call(listener);
    }

    public IDisposable Watch(Action<T> listener)
    {
        listeners.Add(listener);
        Call(listener);
        return new DisposeAction(() => listeners.Remove(listener));
    }

    void Call(Action<T> listener) => Guard.Run(listener, call => call(current));

    public override string ToString() => $"{current}";
}

public static class Values
{
    /// <summary>A value derived by a function. Its watchers are notified only when the result changes.</summary>
    public static IValue<TResult> Select<T, TResult>(this IValue<T> source, Func<T, TResult> map) =>
        new MappedValue<T, TResult>(source, map);

    sealed class MappedValue<T, TResult>(IValue<T> source, Func<T, TResult> map) : IValue<TResult>
    {
        public TResult Current => map(source.Current);

        public IDisposable Watch(Action<TResult> listener)
        {
            (bool IsTold, TResult? Result) last = default;
            return source.Watch(value =>
            {
                var result = map(value);
                if (last.IsTold && EqualityComparer<TResult>.Default.Equals(last.Result, result)) return;
                last = (true, result);
                listener(result);
            });
        }
    }
}
