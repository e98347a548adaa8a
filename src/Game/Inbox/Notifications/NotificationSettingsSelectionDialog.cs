using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Inbox.Notifications;

/// <summary>Opens the switches, and saves them once they are closed.</summary>
public sealed class SettingsNotificationsSelectorButton : Button
{
    protected override async Task RunAsync()
    {
        var settings = Get<INotificationSettingsService>();
        await Get<IUiStackingService>().AskAsync(new NotificationSettingsSelectionDialog(settings.FillSelectionData()));
        InBackground(settings.SaveSettingsAsync);
    }
}

/// <summary>A switch for each category. Without desktop notifications they are grey, below a notice.</summary>
sealed class NotificationSettingsSelectionDialog : View<bool>
{
    public NotificationSettingsSelectionDialog(IReadOnlyList<NotificationSettingsSelectionData> rows)
    {
        var byType = rows.ToLookup(row => row.Type);
        var notices = byType[NotificationSettingsScrollerType.DisabledContainer]
            .Select(_ => new NotificationsDisabledCellView(CompleteWithDefault));
        var switches = byType[NotificationSettingsScrollerType.ToggleCellView]
            .Select(row => new NotificationSettingsCellView(row));
        Add(new DialogFrame
        {
            Width = 1020, Icon = "bell", Title = new Localizer("notifications.title"),
            Children =
            [
                .. notices,
                new Localizer("notifications.text") { Style = TextStyles.Soft },
                new Column { Spacing = 3, Padding = new(21, 0), Children = [.. switches] },
            ],
        });
    }
}

sealed class NotificationSettingsCellView(NotificationSettingsSelectionData row) : Row
{
    protected override void OnCreated()
    {
        Height = 78;
        Opacity = row.IsActive ? 1 : .55f;
        Add(new Caption
        {
            Icon = row.Icon, IconSize = 54, Gather = Align.Start, Grow = 1,
            Label = new Localizer
            {
                Shows = row.LocalizedDisplayText, Style = TextStyles.Body with { Align = TextAlign.Left },
            },
        });
        Add(new ToggleSlider
        {
            IsAvailable = row.IsActive,
            Changed = isOn => Get<INotificationSettingsService>().UpdateSettingWithoutSaving(row.Category, isOn),
        }).Setup(row.IsSelected);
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
