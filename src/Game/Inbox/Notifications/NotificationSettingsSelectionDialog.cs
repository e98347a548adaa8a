using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Notifications;

/// <summary>Opens the switches, and saves them once they are closed.</summary>
public sealed class OpenNotificationSettingsButton : Button
{
    protected override async Task RunAsync()
    {
        var settings = Get<INotificationSettingsService>();
        await Get<IUiStackingService>().AskAsync(
            new NotificationSettingsSelectionDialog(settings.AreNotificationsAllowed()));
        InBackground(settings.SaveSettingsAsync);
    }
}

/// <summary>A switch for each category. Without desktop notifications they are grey, below a notice.</summary>
sealed class NotificationSettingsSelectionDialog(bool areAllowed) : View<bool>
{
    protected override void OnCreated()
    {
        UiNode head = areAllowed
            ? new Localizer("notifications.text") { Style = TextStyles.Soft }
            : new NotificationsDisabledCellView(CompleteWithDefault);
        var switches = NotificationCategoryAssetConfig.All
            .Select(entry => new NotificationSettingsCellView(entry, areAllowed));
        Add(new DialogFrame
        {
            Width = 1020, Icon = "bell", Title = new Localizer("notifications.title"),
            Children = [head, new Column { Spacing = 3, Padding = new(21, 0), Children = [.. switches] }],
        });
    }
}

sealed class NotificationSettingsCellView(NotificationCategoryAssetConfig entry, bool isActive) : Row
{
    protected override void OnCreated()
    {
        var settings = Get<INotificationSettingsService>();
        Height = 78;
        Opacity = isActive ? 1 : .55f;
        Add(new Caption
        {
            Icon = entry.Icon, IconSize = 54, Gather = Align.Start, Grow = 1,
            Label = new Localizer(entry.TitleLocaKey) { Style = TextStyles.Body with { Align = TextAlign.Left } },
        });
        Add(new ToggleSlider
        {
            IsAvailable = isActive, Changed = isOn => settings.UpdateSettingWithoutSaving(entry.Category, isOn),
        }).Setup(settings.IsNotificationActive(entry.Category));
    }
}

sealed class NotificationsDisabledCellView : Panel
{
    public NotificationsDisabledCellView(Action settingsOpened)
    {
        var open = new Button { Icon = "gear", Label = new Localizer("notifications.system"), AlignX = Align.Center };
        open.ActionAsync = async () =>
        {
            if (await Get<Links>().OpenNotificationSettingsAsync()) settingsOpened();
            else Get<IFloatingTextService>().ShowText(open, LocalizerParams.CreateText("notifications.noSystem"));
        };
        Style = Plates.Tray;
        Padding = new(30, 18);
        Add(new Column { Spacing = 12, Children = [new Localizer("notifications.unavailable"), open] });
    }
}
