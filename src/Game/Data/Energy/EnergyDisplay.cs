/*
 * Shows one energy pool as an icon, its amount against the maximum and a countdown. While enabled,
 * it hears of changes in two ways: the service hands OnEnergyChanged the new pool, which also
 * flashes the icon, and EnergyUpdatedEvent makes ShowCurrent read the pool again without a flash.
 * Both end in Show, which sets amount and timer together.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Data.Energy;

/// <summary>A pool's amount and maximum, and below them when more will come.</summary>
public sealed class EnergyDisplay : Column
{
    readonly EnergyType energy;
    readonly IconView icon;
    readonly FlashTrigger flash;
    readonly LocalizerNumberAnimator amount = new() { Margin = new(48, 0, 12, 0), MaxLines = 1 };
    readonly Countdown timer;

    public EnergyDisplay(EnergyType energy)
    {
        this.energy = energy;
        icon = new(energy.Icon, 69) { AlignX = Align.Start, Margin = new(-12, 0, 0, 0) };
        flash = icon.Add(new FlashTrigger());
        timer = new() { Style = TextStyles.Small with { Size = 25 }, Write = WriteTimer };
        // At its end the countdown just hides; the next Show brings it back if the pool's update
        // time lies ahead.
        timer.Ended = () => timer.Active = false;
        var pill = new UiNode { Height = 63, Children = [new Panel { Style = Plates.Pill }, icon, amount] };
        pill.Add(new TooltipController(() => new TooltipTitled(
            LocalizerParams.CreateText(energy.NameKey()), LocalizerParams.CreateText("energy.description"))));
        Width = 222;
        Spacing = 3;
        Children = [pill, timer];
    }

    IEnergyService Service => Get<IEnergyService>();

    public void UpdateIcon(string name) => icon.Icon = name;

    public void TriggerIconFlash() => flash.StartFlashAnimation();

    protected override void OnEnabled()
    {
        Service.RegisterForSpecificEnergyChange(energy.Id, OnEnergyChanged);
        Listen<EnergyUpdatedEvent>(_ => ShowCurrent());
        ShowCurrent();
    }

    /// <summary>
    /// Has to name the same id and handler as OnEnabled, or the service would keep a handler of a
    /// disabled display.
    /// </summary>
    protected override void OnDisabled() => Service.UnregisterForSpecificEnergyChange(energy.Id, OnEnergyChanged);

    void OnEnergyChanged(EnergyParam pool)
    {
        Show(pool);
        TriggerIconFlash();
    }

    void ShowCurrent()
    {
        if (!Service.TryGetEnergyParam(energy.Id, out var pool))
            Log.Error<EnergyDisplay>($"No energy information available for {energy.Name} (id {energy.Id.Value})");
        // A missing pool is logged, and a newly made one is shown in its place.
        Show(pool ?? new());
    }

    void Show(EnergyParam pool)
    {
        // The maximum is asked for anew each time, since it is the buffed one and not a fixed
        // value of the energy.
        amount.SetProportionalValue(pool.Amount, Service.GetBuffedMaxEnergyAmount(energy.Id));
        timer.EndTimestamp = pool.UpdateTime;
        // An update time that is now or past hides the countdown: at 100, a pool due at 130 shows
        // it and one due at 100 doesn't.
        timer.Active = pool.UpdateTime > Get<ITimeService>().CurrentUtcTimestampInt;
    }

    /// <summary>
    /// Takes the whole time left in seconds: a minute and a half is passed on as 90, not as 30.
    /// </summary>
    RichText WriteTimer(TimeSpan left) => Get<ILocalizationService>().Localize(LocalizerParams.CreateText(
        "energy.next", energy.RegenerationValue, LocalizerParams.CreateDurationTicking(left.TotalSeconds)));
}
