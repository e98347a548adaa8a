using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Notifications;

public enum NotificationSettingsScrollerType { ToggleCellView, DisabledContainer }

/// <summary>A row of the notification settings: a switch, or the notice that the desktop shows nothing.</summary>
public sealed record NotificationSettingsSelectionData(NotificationSettingsScrollerType Type)
{
    public NotificationConfigCategory Category { get; init; }
    public LocalizerParams? LocalizedDisplayText { get; init; }
    public string Icon { get; init; } = "";
    public bool IsSelected { get; init; }

    /// <summary>Whether the switch may be changed.</summary>
    public bool IsActive { get; init; } = true;

    internal static List<NotificationSettingsSelectionData> Rows(
        bool areAllowed, Func<NotificationConfigCategory, bool> isOn)
    {
        List<NotificationSettingsSelectionData> rows =
            areAllowed ? [] : [new(NotificationSettingsScrollerType.DisabledContainer)];
        foreach (var entry in NotificationCategoryAssetConfig.All)
            rows.Add(new(NotificationSettingsScrollerType.ToggleCellView)
            {
                Category = entry.Category, LocalizedDisplayText = LocalizerParams.CreateText(entry.TitleLocaKey),
                Icon = entry.Icon, IsSelected = isOn(entry.Category), IsActive = areAllowed,
            });
        return rows;
    }
}
