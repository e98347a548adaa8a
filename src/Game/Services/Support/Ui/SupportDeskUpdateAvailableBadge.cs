using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Services.Support.Ui;

/// <summary>On a button: puts a badge on it while support has written something that the player hasn't read.</summary>
public sealed class SupportDeskUpdateAvailableBadge : Component
{
    readonly CountBadge badge = new();

    protected override void OnCreated() => Object.Add(badge);

    protected override void OnEnabled()
    {
        Show(false);
        Listen<SupportDeskUnreadSupportMessagesUpdated>(update => Show(update.HasUnreadSupportMessages));
        InBackground(async () =>
        {
            if (await Get<ISupportDeskService>().CheckForUnreadSupportMessagesAsync() && IsEnabled) Show(true);
        });
    }

    void Show(bool hasUnread) => badge.Count = hasUnread ? 1 : 0;
}
