using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Displays;

/// <summary>A text that counts down to a moment in the player's language, with two units at most.</summary>
public sealed class TimerDisplay : Countdown
{
    public TimerDisplay() => Write = left =>
        Get<ILocalizationService>().Localize(LocalizerParams.CreateDurationTicking(left.TotalSeconds));

    protected override int SmallestUnit(int secondsLeft) =>
        secondsLeft >= TimeUnits.Day ? TimeUnits.Hour : secondsLeft >= TimeUnits.Hour ? TimeUnits.Minute : 1;

    protected override void OnEnabled() => Watch(Get<ILocalizationService>().Language, _ => Rewrite());
}
