using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Inputs;

/// <summary>Chooses how many times something is done: "×3" between a minus and a plus.</summary>
public sealed class IncrementDecrementButtonDisplay : Stepper
{
    public IncrementDecrementButtonDisplay() => Write = value => IsEnabled
        ? Get<ILocalizationService>().Localize(LocalizerParams.CreateText("displays.multiplier", value))
        : RichText.Empty;

    /// <summary>It is hidden while there is nothing to choose. A change of the value is told once.</summary>
    public void SetParams(long max, long min, long delta, bool resetCurrentToMin)
    {
        Step = delta;
        SetRange(min, max, resetCurrentToMin ? min : Value);
        Active = max != min;
    }

    public void ResetCurrentValueToMin() => Value = Min;

    protected override void OnEnabled() => Watch(Get<ILocalizationService>().Language, _ => SetSilently(Value));
}
