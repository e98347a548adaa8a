using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Displays;

/// <summary>How much time is left, on a small plate with a clock. It turns red when it is getting late.</summary>
public sealed class TimeLeft : Row
{
    readonly IconView clock = new("clock", 42);
    readonly Countdown countdown = new() { Style = TextStyles.Number };
    bool isLate;

    public TimeLeft()
    {
        (Spacing, Padding, Height) = (9, new(15, 3, 24, 3), 57);
        Children = [clock, countdown];
    }

    /// <summary>Server time in seconds.</summary>
    public int EndTimestamp { get => countdown.EndTimestamp; set => countdown.EndTimestamp = value; }

    /// <summary>Seconds before the end from which it warns; 0 for never.</summary>
    public int WarnsFrom { get; init; } = 600;

    public Action? Ended { set => countdown.Ended = value; }

    protected override void OnCreated() => countdown.Write = left =>
    {
        SetLate(left.TotalSeconds <= WarnsFrom);
        return Get<ILocalizationService>().Localize(LocalizerParams.CreateDurationTicking(left.TotalSeconds));
    };

    protected override Picture? Look(int width, int height) =>
        new Plate(width, height, isLate ? Plates.Alert : Plates.Pill);

    void SetLate(bool late)
    {
        if (late == isLate) return;
        isLate = late;
        countdown.Style = late ? TextStyles.On(Palette.Red, 31) : TextStyles.Number;
        Repaint();
    }
}
