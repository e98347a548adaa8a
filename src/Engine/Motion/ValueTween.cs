/*
 * Blends a property from a start value to a target by the eased share that the base class passes
 * to Show.
 */
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>Animates one property from its current value, or a given one, to a target value.</summary>
sealed class ValueTween<TTarget, T> : Tween where TTarget : class where T : struct
{
    readonly TTarget target;
    readonly Property<TTarget, T> property;
    readonly T to;
    readonly T? from;
    T start;

    public ValueTween(
        Behaviour owner, TTarget target, Property<TTarget, T> property, T? from, T to, float seconds, Ease ease)
        : base(owner, seconds, ease)
    {
        this.target = target;
        this.property = property;
        this.from = from;
        this.to = to;
        // A given first value shows at once, even while a delay still runs.
        if (from is { } first) property.Write(target, first);
    }

    internal override (object? Target, object? Property) Subject => (target, property);

    /// <summary>
    /// Without a given value, it starts from what the property holds when the tween begins, not
    /// when it was made.
    /// </summary>
    private protected override void OnBegin() => start = from ?? property.Read(target);

    /// <summary>
    /// A share of exactly 1 writes the target itself, free of rounding errors.
    /// </summary>
    private protected override void Show(float share) =>
        property.Write(target, share == 1 ? to : property.Blend(start, to, share));
}
