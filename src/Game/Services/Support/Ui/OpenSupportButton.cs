/*
 * Opens the support page on a press and carries the badge for unread messages.
 */
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Services.Support.Ui;

public sealed class OpenSupportButton : Button
{
    public OpenSupportButton()
    {
        Action = () => Get<ISupportDeskService>().ShowSupportPage();
        Add(new SupportDeskUpdateAvailableBadge());
    }
}
