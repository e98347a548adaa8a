using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Displays;

/// <summary>A number that is shown as "99+" once it is above a limit.</summary>
public sealed class NumberLimitLocalizer : Localizer
{
    public double DisplayLimit { get; init; } = 99;

    public void SetNumber(double number) => Shows = number > DisplayLimit
        ? LocalizerParams.CreateText("displays.limitReached", LocalizerParams.CreateNumber(DisplayLimit))
        : LocalizerParams.CreateNumber(number);
}
