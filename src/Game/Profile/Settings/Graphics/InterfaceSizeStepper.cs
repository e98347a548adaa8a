using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings.Graphics;

/// <summary>Offers only the sizes that this window can show. A larger choice is kept for a larger window.</summary>
sealed class InterfaceSizeStepper : Row
{
    const int Smallest = 70, Largest = 150, Step = 10;

    readonly Stepper stepper = new() { Min = Smallest, Max = Largest, Step = Step, Write = share => $"{share} %" };
    readonly Localizer note = new("settings.size.largest") { Style = TextStyles.Small, MaxWidth = 240 };

    public InterfaceSizeStepper()
    {
        Spacing = 18;
        Children = [note, stepper];
    }

    WindowSettingsService Settings => Get<WindowSettingsService>();

    protected override void OnEnabled()
    {
        Listen<UiScaleChangedEvent>(_ => Show());
        Show();
    }

    void Show()
    {
        var useful = (int)MathF.Round(Get<UiRoot>().LargestUsefulFactor * 100 / Step) * Step;
        var chosen = (int)MathF.Round(Settings.InterfaceSize * 100);
        stepper.Changed = null; // A narrower range is no choice of the player's.
        stepper.SetRange(Smallest, Math.Clamp(useful, Smallest, Largest), chosen);
        stepper.Changed = share => Settings.InterfaceSize = share / 100f;
        note.Active = stepper.Max < Largest && stepper.Value == stepper.Max;
    }
}
