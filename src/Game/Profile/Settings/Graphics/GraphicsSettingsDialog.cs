/*
 * Puts the quality and frame rate list, the interface size and the full screen switch into one
 * dialog. The list and the stepper look after themselves; OnEnabled ties the switch to the window
 * settings and keeps the note in line with the quality level.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Profile.Settings.Graphics;

sealed class GraphicsSettingsDialog : View<bool>
{
    readonly ToggleSlider fullscreen = new() { Components = [new KeyHint(UiInput.Fullscreen)] };
    readonly Localizer note = new() { Style = TextStyles.Soft, MaxLines = 1 };

    public GraphicsSettingsDialog() => Add(new DialogFrame
    {
        Width = 1260, Icon = "palette", Title = new Localizer("settings.graphics"),
        Children =
        [
            new GraphicSettingScrollerController(),
            note,
            new SettingsLine("search", "settings.size", new InterfaceSizeStepper()),
            new SettingsLine("picture", "settings.fullscreen", fullscreen),
        ],
    });

    protected override void OnEnabled()
    {
        var window = Get<WindowSettingsService>();
        fullscreen.Changed = window.SetFullscreen;
        // Full screen can also be toggled by key while the dialog is open, and the switch follows.
        // Silently, so that it doesn't call SetFullscreen in turn.
        Watch(window.IsFullscreen, fullscreen.SetSilently);

        // Levels count from 0, so the best is one less than their number: with three levels, 2.
        // The condition listens for the quality event, which changes the note as soon as a row is
        // picked.
        var isBest = new IsQualityLevelActiveCondition(
            Stage.Events, Get<IGraphicsSettingsService>(), Quality.Levels.Count - 1);
        Watch(isBest, isOn => note.Shows =
            LocalizerParams.CreateText(isOn ? "settings.graphicsNote.best" : "settings.graphicsNote.other"));
    }
}
