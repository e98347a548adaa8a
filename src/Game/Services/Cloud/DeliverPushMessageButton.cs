/*
 * Builds a push message with a category and the current UTC time, and has LocalCloudProvider raise
 * it, so that CloudServicesService handles it like any other. WasOpened must be true, as messages
 * that were not opened are dropped there.
 */
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Services.Cloud;

/// <summary>For developers: acts as if the player had just opened a push message.</summary>
sealed class DeliverPushMessageButton : Button
{
    public DeliverPushMessageButton()
    {
        Label = new Localizer("developer.push");
        Action = () => Get<LocalCloudProvider>().Deliver(new(
            new Dictionary<string, string>
            {
                ["categoryId"] = $"{Enum.GetValues<NotificationConfigCategory>()[1]}",
                ["deliveryTimestamp"] = $"{Get<ITimeService>().CurrentUtcTimestampInt}",
            },
            WasOpened: true));
    }
}
