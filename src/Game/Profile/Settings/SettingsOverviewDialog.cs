/*
 * Shows the hub of the settings: a grid of tiles, a row of buttons for support, feedback and
 * rating, and the server's time below. Both Tile overloads end in the one that takes a finished
 * button and dresses it as a tile. While the dialog is enabled it watches whether the rating
 * dialog has been seen, and is called every second to renew the time; OnDisabled ends those calls.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Inbox.Notifications;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Profile.Accounts;
using Kestrel.Tidewood.Game.Profile.Feedback;
using Kestrel.Tidewood.Game.Profile.Settings.Graphics;
using Kestrel.Tidewood.Game.Profile.Voucher;
using Kestrel.Tidewood.Game.Services.Consent.Ui;
using Kestrel.Tidewood.Game.Services.Support.Ui;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Settings;

/// <summary>Leads to everything that a player can set.</summary>
sealed class SettingsOverviewDialog : View<bool>, IUpdateCallback
{
    /// <summary>
    /// Digits of even width keep the text from shifting as the time runs on.
    /// </summary>
    readonly Localizer serverTime = new() { Style = TextStyles.Soft with { EvenDigits = true } };
    /// <summary>
    /// Kept in a field because OnEnabled changes its colours after the layout is built.
    /// </summary>
    readonly Button rate = new OpenUiViewWithNoResult(() => new RateUsDialog())
    {
        Icon = "star", Label = new Localizer("rating.button"), Colors = Palette.Orange,
    };

    public SettingsOverviewDialog() => Add(new DialogFrame
    {
        Width = 1260, Icon = "gear", Title = new Localizer("settings.title"),
        Children =
        [
            new Grid
            {
                // Ten tiles in five columns make two full rows; an eleventh would start a third.
                Columns = 5, Spacing = new(18, 18),
                Children =
                [
                    Tile("sound", "settings.audio", () => new SettingsDialog()),
                    Tile("palette", "settings.graphics", () => new GraphicsSettingsDialog()),
                    Tile("dice", "settings.gameplay", () => new GamePlaySettingsDialog()),
                    Tile("globe", "settings.language", new SettingsLanguageSelectorButton()),
                    Tile("bell", "notifications.title", new SettingsNotificationsSelectorButton()),
                    Tile("key", "account.title", () => new AccountSaveStatusDialog()),
                    Tile("ticket", "voucher.title", () => new VoucherDialog()),
                    Tile("friends", "community.title", new OpenUiViewWithNoResult(() => new CommunityDialog())
                    {
                        Components = [new UiElementRegisterer(UiElementType.SettingsCommunityButton)],
                    }),
                    Tile("lock", "consent.title", new OpenConsentPreferencesDialogButton()),
                    Tile("island", "about.title", () => new AboutTheGameDialog()),
                ],
            },
            new Row
            {
                Gather = Align.Center, Spacing = 18, Margin = new(0, 9, 0, 0),
                Children =
                [
                    new OpenSupportButton { Icon = "help", Label = new Localizer("support.title") },
                    new OpenUiViewWithNoResult(() => new FeedbackDialog())
                    {
                        Icon = "pencil", Label = new Localizer("feedback.title"),
                    },
                    rate,
                ],
            },
            serverTime,
        ],
    });

    /// <summary>
    /// The whole text is made anew from the time service's UTC timestamp at each call, so a late or
    /// missed call leaves no lasting error.
    /// </summary>
    public void OnUpdate(float deltaTime) => serverTime.Shows = LocalizerParams.CreateText("settings.serverTime",
        LocalizerParams.CreateDate(Get<ITimeService>().CurrentUtcTimestampInt, DateTimeLocalizationType.TimeOnlyUtc));

    protected override void OnEnabled()
    {
        var values = Get<IRemoteKeyValueStorageService>();
        // With checkForUnseen the condition is true as long as the rating dialog is unseen: the
        // button is orange until then, and blue afterwards.
        Watch(new HasSeenRateUsDialogCondition(Stage.Events, values, checkForUnseen: true),
            isUnseen => rate.Colors = isUnseen ? Palette.Orange : Palette.Blue);
        // Fills in the time at once; otherwise the line would stay without it until the first call
        // from the update service.
        OnUpdate(0);
        // Needs its counterpart in OnDisabled, or the service would go on calling a dialog that is
        // no longer enabled.
        Get<IUpdateService>().AddUpdateCallback(this, UpdateType.EverySecond);
    }

    protected override void OnDisabled() => Get<IUpdateService>().RemoveUpdateCall(this);

    /// <summary>
    /// Takes a factory rather than a dialog, so that each press can open a new one.
    /// </summary>
    static Button Tile(string icon, string nameKey, Func<View> dialog) =>
        Tile(icon, nameKey, new OpenUiViewWithNoResult(dialog));

    /// <summary>
    /// Changes and returns the very button it is given, so each tile needs a button of its own.
    /// </summary>
    static Button Tile(string icon, string nameKey, Button button)
    {
        button.Height = 180;
        button.Radius = 36;
        button.Padding = new(9, 15, 9, 21);
        button.Add(new IconView(icon, 102) { AlignY = Align.Start });
        // The text style is worked out from the button's colours at this moment. Colours have to
        // be set before the call, as a later change wouldn't reach the label.
        button.Add(new Localizer(nameKey)
        {
            Style = TextStyles.On(button.Colors, 28), AlignY = Align.End, MaxLines = 1,
        });
        return button;
    }
}
