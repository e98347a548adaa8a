using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings.Graphics;

/// <summary>Offers only the sizes that this window can show. A larger choice is kept for a larger window.</summary>
sealed class InterfaceSizeStepper : Row
{
    const int Smallest = 70, Largest = 150, Step = 10;

    /// <summary>A new size moves everything, so it waits for the last click.</summary>
    const double RestSeconds = .5;

    /// <summary>Layout units by which a dialog's title and cross stand out.</summary>
    const float Overhang = 45;

    readonly Stepper stepper = new() { Min = Smallest, Max = Largest, Step = Step, Write = share => $"{share} %" };
    readonly Localizer note = new("settings.size.largest") { Style = TextStyles.Small, MaxWidth = 240 };
    long? pending;
    int clicks;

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

    protected override void OnDisabled() => Apply();

    void Choose(long share)
    {
        pending = share;
        ShowNote();
        var click = ++clicks;
        InBackground(async () =>
        {
            await Stage.Loop.Delay(RestSeconds, UntilDestroyed);
            if (click == clicks) KeepUnderPointer(Apply);
        });
    }

    void Apply()
    {
        if (pending is not { } share) return;
        pending = null;
        Settings.InterfaceSize = share / 100f;
    }

    /// <summary>
    /// Moves the dialog along, as far as the window has room, so that the next click meets the same button.
    /// </summary>
    void KeepUnderPointer(Action resize)
    {
        var pointer = Get<IInputService>().PointerPosition;
        var pressed = stepper.All<Pressable>().FirstOrDefault(button => button.WindowBounds.Contains(pointer));
        var before = pressed?.WindowBounds.Center;
        resize();
        if (before is not { } kept || FindAbove<DialogFrame>() is not { } dialog) return;
        var ui = Get<UiRoot>();
        var (place, room) = (dialog.WindowBounds.Position, ui.WindowBounds.Size - dialog.WindowBounds.Size);
        var wanted = place + kept - pressed!.WindowBounds.Center;
        var shift = Vector2.Max(new(Overhang * ui.Unit), Vector2.Min(wanted, room)) - place;
        dialog.Position += new Vector3(shift / ui.Unit, 0);
        ui.LayOut();
    }

    void Show()
    {
        var useful = (int)MathF.Round(Get<UiRoot>().LargestUsefulFactor * 100 / Step) * Step;
        var chosen = pending ?? (int)MathF.Round(Settings.InterfaceSize * 100);
        stepper.Changed = null; // A narrower range is no choice of the player's.
        stepper.SetRange(Smallest, Math.Clamp(useful, Smallest, Largest), chosen);
        stepper.Changed = Choose;
        ShowNote();
    }

    void ShowNote() => note.Active = stepper.Max < Largest && stepper.Value == stepper.Max;
}
