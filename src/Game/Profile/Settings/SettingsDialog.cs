using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Inbox.Notifications;
using Kestrel.Tidewood.Game.Services.Consent.Ui;
using Kestrel.Tidewood.Game.Services.Support.Ui;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>Everything in it takes effect at once.</summary>
sealed class SettingsDialog : View<bool>
{
    static readonly TextStyle LineName = TextStyles.Body with { Align = TextAlign.Left };

    readonly ToggleSlider fullscreen = new() { Components = [new KeyHint(UiInput.Fullscreen)] };
    SettingsService settings = null!;

    protected override void OnCreated()
    {
        settings = Get<SettingsService>();
        Add(new DialogFrame
        {
            Width = 1050, MaxHeight = 960, Icon = "gear", Title = new Localizer("settings.title"),
            Children =
            [
                new ScrollArea
                {
                    Grow = 1,
                    Content = new Column
                    {
                        Spacing = 6, Padding = new(21, 6),
                        Children =
                        [
                            Line("globe", "settings.language", Languages()),
                            Line("search", "settings.size", new InterfaceSizeStepper()),
                            Line("bell", "settings.sounds", Volume(SaveKeys.SettingSfxVolume)),
                            Line("music", "settings.music", Volume(SaveKeys.SettingMusicVolume)),
                            Line("wave", "settings.nature", Volume(SaveKeys.SettingAmbienceVolume)),
                            Line("gem", "settings.doubleTapGems", DoubleTap(DoubleTapButtonType.SpendingGems)),
                            Line("picture", "settings.fullscreen", fullscreen),
                            Line("palette", "settings.quality", Choices(SettingsService.QualityLevel,
                                (0, new Localizer("settings.quality.low")),
                                (1, new Localizer("settings.quality.medium")),
                                (2, new Localizer("settings.quality.high")))),
                            Line("rocket", "settings.frames",
                                Choices(SettingsService.TargetFrameRate, (30, "30"), (60, "60"), (120, "120"))),
                        ],
                    },
                },
                new Row
                {
                    Gather = Align.Center, Spacing = 18,
                    Children =
                    [
                        new OpenNotificationSettingsButton
                        {
                            Icon = "bell", Label = new Localizer("notifications.title"),
                        },
                        new OpenConsentPreferencesDialogButton
                        {
                            Icon = "lock", Label = new Localizer("consent.title"),
                        },
                        new OpenSupportButton { Icon = "help", Label = new Localizer("support.title") },
                    ],
                },
            ],
        });
    }

    protected override void OnEnabled()
    {
        fullscreen.Changed = isOn => settings.Set(SaveKeys.SettingFullscreen, isOn);
        ShowFullscreen();
        Listen<SettingChangedEvent>(_ => ShowFullscreen());
    }

    static Row Line(string icon, string name, UiNode control) => new()
    {
        Height = 72,
        Children =
        [
            new Caption
            {
                Icon = icon, IconSize = 54, Label = new Localizer(name) { Style = LineName },
                Gather = Align.Start, Grow = 1,
            },
            control,
        ],
    };

    ToggleSlider DoubleTap(DoubleTapButtonType type)
    {
        var choices = Get<IGameSettingsService>();
        var toggle = new ToggleSlider
        {
            Changed = isOn => InBackground(() => choices.UpdateDoubleTapSettingAsync(type, isOn)),
        };
        toggle.SetSilently(choices.IsDoubleTapSettingActive(type));
        return toggle;
    }

    Row Languages()
    {
        var localization = Get<ILocalizationService>();
        var offered = localization.AvailableLanguages.Where(language => language.IsAvailableForPlayer)
            .Select(language => (language.CultureCode, (Label)new Localizer(language.LanguageLocalizationKey)));
        return Choices(localization.CultureCodeFromLoadedLanguage, code => localization.TrySetLanguage(code), offered);
    }

    Slider Volume(Setting<float> setting)
    {
        var slider = new Slider { Width = 480, Changed = volume => settings.Set(setting, (float)volume) };
        slider.SetSilently(settings.Get(setting));
        return slider;
    }

    void ShowFullscreen() => fullscreen.SetSilently(settings.Get(SaveKeys.SettingFullscreen));

    Row Choices(Setting<int> setting, params (int, Label)[] choices) =>
        Choices(settings.Get(setting), value => settings.Set(setting, value), choices);

    static Row Choices<T>(T current, Action<T> choose, IEnumerable<(T Value, Label Text)> choices)
    {
        var group = new ToggleGroup();
        return new() { Spacing = 9, AlignY = Align.Center, Children = [.. choices.Select(Create)] };

        Tab Create((T Value, Label Text) choice)
        {
            var tab = new Tab("", choice.Text) { Group = group, MinWidth = 153, Height = 66, Changed = Choose };
            tab.SetSilently(choice.Value!.Equals(current));
            return tab;

            void Choose(bool isOn)
            {
                if (isOn) choose(choice.Value);
            }
        }
    }
}
