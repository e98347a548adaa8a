using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Displays;

public enum NumberProgressType { None, Duration, Percentage, Number, NumberSlashNumber }

/// <summary>A number, or a pair such as "150 / 200", that counts to its new value.</summary>
public sealed class LocalizerNumberAnimator : Localizer
{
    (long First, long Second) shown;
    Tween? count;

    public LocalizerNumberAnimator()
    {
        Style = TextStyles.Number;
        Render();
    }

    /// <summary>The text of a pair, with {0} and {1}.</summary>
    public string DividerKey { get; init; } = "displays.pair";

    /// <summary>The length of a count; 0 shows new values at once.</summary>
    public float Seconds { get; init; } = .6f;

    public Ease Ease { get; init; } = Ease.OutQuad;

    /// <summary>Below 0, the label dips by this share of its size when a count begins.</summary>
    public float ScaleShakeAmount { get; init; }

    /// <summary>The shortest period of that pulse, in seconds.</summary>
    public float ScaleMaxFrequency { get; init; } = .3f;

    public NumberProgressType Type { get; private set; } = NumberProgressType.Number;

    /// <summary>What is shown right now. Writing it doesn't stop a count.</summary>
    public long Value { get => shown.First; set => Show(value, SecondValue); }

    public long SecondValue { get => shown.Second; set => Show(Value, value); }

    public void SetValue(long value, NumberProgressType type = NumberProgressType.Number)
    {
        Type = type;
        Count(value, SecondValue, steps: value - Value);
    }

    /// <summary>Counts both numbers of a pair.</summary>
    public void SetProportionalValue(long value, long secondValue)
    {
        Type = NumberProgressType.NumberSlashNumber;
        Count(value, secondValue, steps: secondValue - SecondValue);
    }

    /// <summary>Shows the second number at once, and counts the first from 0.</summary>
    public void SetProportionalValueOnlyFirstAnimate(long value, long secondValue)
    {
        SetTwoValuesWithoutAnimation(0, secondValue);
        Count(value, secondValue, steps: secondValue);
    }

    public void SetValueWithoutAnimation(long value)
    {
        if (Type == NumberProgressType.NumberSlashNumber) Type = NumberProgressType.Number;
        Stop();
        Show(value, SecondValue);
    }

    public void SetTwoValuesWithoutAnimation(long value, long secondValue)
    {
        Type = NumberProgressType.NumberSlashNumber;
        Stop();
        Show(value, secondValue);
    }

    /// <param name="steps">The fewer they are, the slower the pulse; none, no pulse.</param>
    void Count(long to, long secondTo, long steps)
    {
        Stop();
        if (Seconds <= 0 || !IsEnabled)
        {
            Show(to, secondTo);
            return;
        }
        Render();
        var (from, secondFrom) = shown;
        var period = MathF.Max(Seconds / MathF.Abs(steps), ScaleMaxFrequency);
        count = Tween.Value(this, 0, Seconds, Seconds, elapsed =>
        {
            var share = Ease.Evaluate(elapsed, Seconds);
            var value = Blend.Whole(from, to, share);
            var second = Blend.Whole(secondFrom, secondTo, share);
            if (value != Value || second != SecondValue) Show(value, second);
            if (ScaleShakeAmount < 0 && steps != 0) Pulse(elapsed, period);
        }, Ease.Linear);
    }

    /// <summary>It is smallest at the start and recovers for half a period.</summary>
    void Pulse(float elapsed, float period)
    {
        if (elapsed >= Seconds) Scale = Vector3.One;
        else if (elapsed < period / 2) Scale = new(1 + ScaleShakeAmount * (1.5f - elapsed / period));
    }

    void Stop()
    {
        count?.Kill();
        Scale = Vector3.One;
    }

    void Show(long value, long secondValue)
    {
        shown = (value, secondValue);
        Render();
    }

    void Render() => Shows = Type switch
    {
        NumberProgressType.Number => Value,
        NumberProgressType.Percentage => LocalizerParams.CreatePercentage(Value),
        NumberProgressType.Duration => LocalizerParams.CreateDurationTicking(Value),
        NumberProgressType.NumberSlashNumber => LocalizerParams.CreateText(DividerKey, Value, SecondValue),
        _ => (LocalizerParams?)null,
    };
}
