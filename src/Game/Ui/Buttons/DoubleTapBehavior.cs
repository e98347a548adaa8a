using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Buttons;

/// <summary>
/// A component for buttons that cost dearly: if the player wants it so, the first press only asks for a second one.
/// </summary>
public sealed class DoubleTapBehavior(DoubleTapButtonType buttonType) : Component, IPressConfirmation
{
    bool isSwitchedOn = true;
    double armedUntil;

    /// <summary>The text that asks for the second press.</summary>
    public string TapAgainKey { get; init; } = "buttons.tapAgain";

    /// <summary>Where that text floats up; by default at the button.</summary>
    public UiNode? FloatingTextAt { get; init; }

    public bool ShouldDoubleTap => isSwitchedOn && Get<IGameSettingsService>().IsDoubleTapSettingActive(buttonType);

    /// <summary>Not that of its view, which stands still behind another: by then, the first press is forgotten.</summary>
    double Now => Get<GameLoop>().Now;

    public void SetDoubleTap(bool shouldDoubleTap) => isSwitchedOn = shouldDoubleTap;

    public async Task<bool> ConfirmAsync()
    {
        var isSecondPress = Now < armedUntil;
        armedUntil = 0;
        if (isSecondPress || !ShouldDoubleTap) return true;
        Get<IFloatingTextService>().ShowText(FloatingTextAt ?? (UiNode)Object, LocalizerParams.CreateText(TapAgainKey));
        var timings = Get<IGameSettingsService>().GameDesignGameplaySettings;
        await Stage.Loop.Delay(timings.DoubleTapMinimumDelayInSeconds, UntilDisabled);
        armedUntil = Now + timings.DoubleTapResetTimeInSeconds;
        return false;
    }

    protected override void OnDisabled() => armedUntil = 0;
}
